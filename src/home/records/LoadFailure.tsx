import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface LoadFailureProps {
  text: string
  onRetry: () => unknown
  className?: string
  tid: string
}

/** In the place of what failed to load: nobody reads that they have nothing there. */
export const LoadFailure = ({ text, onRetry, className, tid }: LoadFailureProps) => (
  <button
    type="button"
    className={classNames(
      'flex flex-col items-center justify-center gap-6 tv-glass-card rounded-12 font-keben text-ink',
      className,
    )}
    onClick={() => void onRetry()}
    {...testIdProps(tid)}
  >
    <span className="text-11 text-ink-soft">{text}</span>
    <span className="font-semibold text-11 text-ochre">重试</span>
  </button>
)

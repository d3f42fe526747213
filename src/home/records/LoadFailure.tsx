import { testIdProps } from '@/ui/testIdProps.ts'

interface LoadFailureProps {
  text: string
  onRetry: () => unknown
  tid: string
}

/** In the place of three tiles that failed to load: nobody reads that they have nothing there. */
export const LoadFailure = ({ text, onRetry, tid }: LoadFailureProps) => (
  <button
    type="button"
    className="col-span-3 flex flex-col items-center justify-center gap-6 tv-glass-card rounded-12 font-keben text-ink"
    onClick={() => void onRetry()}
    {...testIdProps(tid)}
  >
    <span className="text-11 text-ink-soft">{text}</span>
    <span className="font-semibold text-11 text-ochre">重试</span>
  </button>
)

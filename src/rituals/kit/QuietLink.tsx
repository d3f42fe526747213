import { testIdProps } from '@/ui/testIdProps.ts'

interface QuietLinkProps {
  onClick: () => void
  testId: string
  children: string
}

/** The lesser way on, beside the button of a ritual's screen. */
export const QuietLink = ({ onClick, testId, children }: QuietLinkProps) => (
  <button
    type="button"
    className="tap-area relative font-body text-14 text-ink-soft underline decoration-ink-ghost underline-offset-4"
    onClick={onClick}
    {...testIdProps(testId)}
  >
    {children}
  </button>
)

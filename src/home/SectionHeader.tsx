/*
 * Lays out a section's title on the left and, on the right, either a button or plain text,
 * depending on whether a tap handler was given. One test id serves both: the row carries it as it
 * is, the button with ".more" added.
 */
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'

interface SectionHeaderProps {
  title: string
  rightText: string
  onRight?: () => void
  tid?: string
  /**
   * Handed through designPx rather than a class, so a caller can set any number; 12 if left out.
   */
  marginBottom?: number
}

/** The title of a section, and at its right what there is more of it. */
export const SectionHeader = ({ title, rightText, onRight, tid, marginBottom = 12 }: SectionHeaderProps) => (
  <div
    className="flex items-baseline justify-between font-keben leading-[1.5]"
    style={{ marginBottom: designPx(marginBottom) }}
    {...(tid && testIdProps(tid))}
  >
    <h2 className="text-12 text-ochre-d/62 tracking-[2px]">{title}</h2>
    {onRight ? (
      <button
        type="button"
        className="tap-area relative flex items-center gap-2 text-12 text-ink/40"
        onClick={onRight}
        {...(tid && testIdProps(`${tid}.more`))}
      >
        {rightText}
        <Icon name="chevron-right" color="ink-ghost" size={11} />
      </button>
    ) : (
      <span className="text-11 text-ink/38">{rightText}</span>
    )}
  </div>
)

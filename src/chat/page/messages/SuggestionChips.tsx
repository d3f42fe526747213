/*
 * Offers answers as a wrapping row of buttons; a tap hands the text of the option to `onPick`.
 * Unless told otherwise, the row is indented by `BUBBLE_INDENT`.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { BUBBLE_INDENT } from './bubbleMetrics.ts'

interface SuggestionChipsProps {
  /**
   * Each text is also the key of its button, so none may come twice.
   */
  options: readonly string[]
  onPick: (option: string) => void
  /** In fixed pixels; 0 for chips that belong to no message. */
  indentLeft?: number
  tid?: string
}

export function SuggestionChips({ options, onPick, indentLeft = BUBBLE_INDENT, tid }: SuggestionChipsProps) {
  // Without options there is no empty row with its padding.
  if (options.length === 0) return null
  return (
    <div
      className="flex animate-rise-in flex-wrap gap-8"
      style={{ paddingLeft: indentLeft }}
      {...(tid && testIdProps(tid))}
    >
      {options.map(option => (
        <button
          key={option}
          type="button"
          className="tap-area relative cursor-pointer rounded-btn border border-hair bg-paper-card px-14 py-7 text-left font-chat text-14 text-ink-soft leading-[1.4] active:bg-paper-3"
          onClick={() => onPick(option)}
        >
          {option}
        </button>
      ))}
    </div>
  )
}

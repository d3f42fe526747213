/*
 * Lists a birth as pairs of name and value, or shows a one-line summary in the same frame when
 * there are no rows. It keeps no state and changes nothing.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import type { SubjectBirthRow } from '../payloads/subjectBirthRows.ts'

interface BirthCardProps {
  /**
   * `k` serves as the React key as well as the caption, so no two rows may share it.
   */
  rows: readonly SubjectBirthRow[]
  /** Shown without rows. */
  birthSummary: string
  /**
   * Goes on every row alike, so a lookup by it can find several elements. The summary doesn't
   * carry it.
   */
  rowTestId: string
}

/** A birth, to be checked before the ritual counts on it. */
export const BirthCard = ({ rows, birthSummary, rowTestId }: BirthCardProps) => (
  <div className="w-full max-w-304 rounded-16 border border-hair bg-paper-card px-20 py-6">
    {rows.length === 0 && (
      <p className="py-14 text-center font-body text-15 text-ink leading-[1.7]">{birthSummary}</p>
    )}
    {rows.map(({ k, v }) => (
      <div
        key={k}
        className="flex items-baseline justify-between gap-20 border-hair border-t py-12 font-body text-15 first:border-t-0"
        {...testIdProps(rowTestId)}
      >
        <span className="shrink-0 text-ink-faint">{k}</span>
        <span className="text-right text-ink tabular-nums">{v}</span>
      </div>
    ))}
  </div>
)

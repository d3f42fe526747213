/*
 * Shows one line of a trigram as a row: its position, its source, the drawn line, and 阳 or 阴. A
 * changed line takes the moving colour throughout, the position label inheriting it from the row.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { HexLine } from '../../kit/HexLine.tsx'
import { startAfter } from '../../kit/startAfter.ts'
import { CAST_LINE, CAST_MOVE } from './castColors.ts'
import type { CemingRow } from './cemingRows.ts'

interface CemingYaoRowProps {
  row: CemingRow
  /** Its place from the top. */
  i: number
  /**
   * Also the base for the test id of the drawn line, which adds `-yl`.
   */
  tid: string
}

/** Which line it is, what it comes from, and how it turned out. */
export const CemingYaoRow = ({ row: { yao, src, yang, chg = false }, i, tid }: CemingYaoRowProps) => (
  <div
    className="nc-rise flex items-center gap-14 font-body text-14 text-ink"
    style={{ ...startAfter(0.22 + 0.18 * i), ...(chg && { color: CAST_MOVE }) }}
    {...testIdProps(tid)}
  >
    <span className="w-42 text-ink-faint" style={chg ? { color: 'inherit' } : undefined}>
      {yao}
    </span>
    <span className="w-96 truncate text-right">{src}</span>
    <HexLine
      line={{ yang, move: chg }}
      tid={`${tid}-yl`}
      width={68}
      color={CAST_LINE}
      moveColor={CAST_MOVE}
    />
    <span className="w-20 text-center">{yang ? '阳' : '阴'}</span>
  </div>
)

import type { CemingSoul } from './CemingSoul.ts'

/** A line of a trigram and where it comes from. */
export interface CemingRow {
  yao: string
  src: string
  yang: boolean
  /** The age has turned it. */
  chg?: boolean
}

const YAO = ['上 爻', '中 爻', '下 爻']

/** Top to bottom; none where the lines can't be read. */
const rowsOf = ({ lines }: CemingSoul, top: 5 | 2, sources: readonly string[]): CemingRow[] =>
  lines.length === 0
    ? []
    : YAO.map((yao, row) => ({ yao, src: sources[row] ?? '', yang: lines[top - row] === 1 }))

const strokes = (signs: string, count: number) => `${signs} · ${count} 画`

/** The inborn trigram: which part of the name gives which line depends on how long the name is. */
export function cemingBenRows(soul: CemingSoul): CemingRow[] {
  const { chars, gender } = soul
  const [first, second] = chars
  const char = (place: number) => {
    const found = chars[place]
    return found ? strokes(found.ch, found.n) : '—'
  }
  if (first && second && chars.length >= 4) {
    return rowsOf(soul, 5, [strokes(first.ch + second.ch, first.n + second.n), char(2), char(3)])
  }
  if (chars.length === 3) return rowsOf(soul, 5, [char(0), char(1), char(2)])
  return rowsOf(soul, 5, [char(0), gender === 'female' ? '女命' : '男命', char(1)])
}

/** The changed trigram: the inborn one, with a middle line that follows the age. */
export const cemingBianRows = (soul: CemingSoul): CemingRow[] =>
  rowsOf(soul, 2, ['同 本命', `${soul.age} 岁`, '同 本命']).map((row, index) => ({
    ...row,
    chg: index === 1 && soul.dong === 2,
  }))

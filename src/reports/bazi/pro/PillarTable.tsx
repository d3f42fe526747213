/*
 * Lays the four pillars out as a table with one column per pillar and one row per property. Two
 * small helpers build the body: row walks PILLAR_KEYS and asks a callback for the content of a
 * cell, and wordRow does the same for plain words with the day column in cinnabar. Stems and
 * branches go through PillarSymbol, which adds the colour and the dot of their element. The star
 * names come from the report's byPillar data and are reordered before display.
 */
import type { ReactNode } from 'react'
import {
  BRANCH_ELEMENT,
  type ElementKey,
  elementKeyOrEmpty,
  STEM_ELEMENT,
} from '@/shared/charts/chartSymbols.ts'
import { classNames } from '@/ui/classNames.ts'
import {
  type BirthChart,
  type ChartPillar,
  type MingshuReportBody,
  PILLAR_KEYS,
  type PillarKey,
} from '../data/MingshuReportData.ts'
import { starsOfPillar } from '../stars/starNames.ts'
import { ElementDot } from './ElementDot.tsx'
import { elementInk } from './elementInk.ts'

const HEADS: Record<PillarKey, string> = { year: '年柱', month: '月柱', day: '日柱', time: '时柱' }

interface PillarTableProps {
  chart: BirthChart
  report: MingshuReportBody
}

/** The chart as it is written by hand: a column for each pillar, the day's own being the person's. */
export function PillarTable({ chart, report }: PillarTableProps) {
  // Fills the day column of the 主星 row, where the other columns show the pillar's shiShenGan.
  const dayMaster = chart.gender === 'female' ? '元女' : '元男'
  // Names containing 贵人 move to the front, and both groups keep their own order: 桃花, 天乙贵人, 驿马
  // becomes 天乙贵人, 桃花, 驿马.
  const starsOf = (key: PillarKey) => sortNoblesFirst(starsOfPillar(chart, report.shenSha.byPillar, key))
  // The callback gets the key as well as the pillar, because 主星 treats the day differently and 神煞
  // looks its stars up by key. dayClass touches the day cell alone.
  const row = (head: string, cell: (pillar: ChartPillar, key: PillarKey) => ReactNode, dayClass?: string) => (
    <tr className="border-hair-soft border-t align-baseline">
      <th scope="row" className="py-8 font-normal text-12 text-ink-faint leading-[1.7]">
        {head}
      </th>
      {PILLAR_KEYS.map(key => (
        <td key={key} className={classNames('py-8', key === 'day' && dayClass)}>
          {cell(chart[key], key)}
        </td>
      ))}
    </tr>
  )
  const wordRow = (head: string, word: (pillar: ChartPillar, key: PillarKey) => string) =>
    row(head, word, 'text-cinnabar-d')

  // The pre-line white space turns the '\n' joins of 副星 and 神煞 into line breaks; without it the
  // names would run together on one line. The tinted col is the fourth, after the row heads and
  // two pillars, so PILLAR_KEYS must keep the day in third place.
  return (
    <table className="w-full table-fixed select-none whitespace-pre-line border-hair border-y text-center text-13 leading-[1.6]">
      <colgroup>
        <col className="w-44" />
        <col span={2} />
        <col className="bg-cinnabar/6" />
        <col />
      </colgroup>
      <thead>
        <tr>
          <th scope="col" className="py-9 font-normal text-12 text-ink-faint">
            柱位
          </th>
          {PILLAR_KEYS.map(key => (
            <th
              key={key}
              scope="col"
              className={key === 'day' ? 'text-cinnabar-d' : 'font-normal text-ink-soft'}
            >
              {HEADS[key]}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {wordRow('主星', (pillar, key) => (key === 'day' ? dayMaster : pillar.shiShenGan))}
        {row('天干', ({ gan }) => (
          <PillarSymbol character={gan} element={elementKeyOrEmpty(STEM_ELEMENT[gan])} />
        ))}
        {row('地支', ({ zhi }) => (
          <PillarSymbol character={zhi} element={elementKeyOrEmpty(BRANCH_ELEMENT[zhi])} />
        ))}
        {row('藏干', ({ hideGan }) =>
          hideGan.map(gan => (
            <div key={gan} style={{ color: elementInk(elementKeyOrEmpty(STEM_ELEMENT[gan])) }}>
              {gan}
            </div>
          )),
        )}
        {row('副星', ({ shiShenZhi }) => shiShenZhi.join('\n'))}
        {wordRow('星运', ({ diShi }) => diShi)}
        {wordRow('自坐', ({ selfDiShi }) => selfDiShi)}
        {wordRow('空亡', ({ xunKong }) => xunKong)}
        {wordRow('纳音', ({ naYin }) => naYin)}
        {row('神煞', (_, key) => starsOf(key).join('\n'))}
      </tbody>
    </table>
  )
}

/** Stars that promise help are read first. */
export const sortNoblesFirst = (names: readonly string[]): string[] => [
  ...names.filter(name => name.includes('贵人')),
  ...names.filter(name => !name.includes('贵人')),
]

interface PillarSymbolProps {
  character: string
  /**
   * Empty when the symbol has no known element; elementInk then sets no colour and the character
   * keeps the one around it.
   */
  element: ElementKey | ''
}

/** The dot hangs beside the character, which stays in the middle of its column. */
const PillarSymbol = ({ character, element }: PillarSymbolProps) => (
  <span
    className="relative inline-block font-kai text-26 leading-[1.2]"
    style={{ color: elementInk(element) }}
  >
    {character}
    <ElementDot wxClass={element} className="absolute bottom-5 left-full ml-2" />
  </span>
)

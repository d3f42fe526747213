/*
 * Draws a bar for each of the five elements, with its count in a pill on top and its dot
 * underneath, then a line with three palaces of the chart. Bars and dots are two separate rows
 * that walk ELEMENT_KEYS in the same order, which keeps them aligned.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { ELEMENT_KEYS } from '@/shared/charts/chartSymbols.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'
import type { BirthChart } from '../../data/MingshuReportData.ts'
import { ElementDot } from '../ElementDot.tsx'

/**
 * In percent of the chart's height, so that an element with a count of 0 still shows a stub to
 * carry its pill.
 */
const LOWEST_BAR = 6

/** How much there is of each element, and the palaces of the chart. */
export function WuxingBars({ chart }: { chart: BirthChart }) {
  const themed = useThemeColor()
  const { wuxingCount, mingGong, taiYuan, shenGong } = chart
  // The floor of 1 prevents a division by zero when the counts are all 0.
  const most = Math.max(1, ...Object.values(wuxingCount))
  // Heights are relative to the largest count: with a most of 4, a count of 1 gives 25, and a
  // count of 0 is lifted to 6. The pill shows the count itself, rounded to two decimals without
  // trailing zeros, so 1.50 reads 1.5.
  const heightOf = (count: number) => Math.max(LOWEST_BAR, Math.round((count / most) * 100))
  return (
    <div className="select-none">
      <div className="flex h-140 border-hair border-b pt-24">
        {ELEMENT_KEYS.map(key => (
          <div key={key} className="flex flex-1 items-end justify-center">
            <div
              className="relative w-16 rounded-t-2"
              style={{ height: `${heightOf(wuxingCount[key])}%`, background: themed(wuxingHex[key]) }}
            >
              <span
                className="-translate-x-1/2 absolute bottom-full left-1/2 mb-5 rounded-full px-7 py-2 font-ui text-11 leading-[1.2] tabular-nums"
                style={{ background: themed(wuxingHex[key]), color: themed('#ffffff') }}
              >
                {Number(wuxingCount[key].toFixed(2))}
              </span>
            </div>
          </div>
        ))}
      </div>
      <div className="mt-8 flex">
        {ELEMENT_KEYS.map(key => (
          <div key={key} className="flex flex-1 justify-center">
            <ElementDot wxClass={key} />
          </div>
        ))}
      </div>
      <p className="mt-18 text-center text-13 text-ink-soft">
        <span className="text-ink-faint">命宫</span> {mingGong} ｜ 胎元 {taiYuan} ｜ 身宫 {shenGong}
      </p>
    </div>
  )
}

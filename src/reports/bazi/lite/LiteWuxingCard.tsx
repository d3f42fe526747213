/*
 * Draws the card on the balance of the five elements: a radar of the chart's counts over coloured
 * glows, then the useful elements, then two columns of favourable directions and colours. The
 * counts come from the chart, everything below the radar from the written reading. Radar and glows
 * take the same remap from the theme hook, so their colours change together. Each lower part goes
 * when it has nothing to show, while the radar is always drawn.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'
import type { BirthChart, MingshuReportBody } from '../data/MingshuReportData.ts'
import { usefulElements } from '../data/usefulElements.ts'
import { WuxingGlows } from './charts/WuxingGlows.tsx'
import { wuxingRadarDataUri } from './charts/wuxingRadar.ts'
import { LiteCard } from './LiteCard.tsx'

interface LiteWuxingCardProps {
  chart: BirthChart
  llm: MingshuReportBody
}

export function LiteWuxingCard({ chart, llm }: LiteWuxingCardProps) {
  const themed = useThemeColor()
  // An entry may lack a key and is then drawn in a plain dark colour. The characters serve as
  // React keys, so they have to differ from one another.
  const useful = usefulElements(llm.yongJi.yongShen)
  // Any step of this path may be absent; the empty object then makes both names undefined, which
  // joinNonBlank accepts.
  const { fangWei, colors } = llm.topics?.quBi?.fangWei ?? {}
  // A column without text is dropped here, so a reading that names colours alone gets one column
  // over the full width.
  const columns = [
    { label: '有利方位', text: joinNonBlank(fangWei) },
    { label: '有利颜色', text: joinNonBlank(colors) },
  ].filter(({ text }) => text)

  return (
    <LiteCard title="五行能量">
      <WuxingGlows remap={themed} />
      <img
        className={noMenuImageClass('relative mx-auto h-173 w-182 object-contain')}
        src={wuxingRadarDataUri(chart.wuxingCount, themed)}
        alt=""
        draggable={false}
      />
      {useful.length > 0 && (
        <div className="relative mt-14 flex select-none items-center gap-12">
          <span className="h-px flex-1 bg-linear-to-l from-hair to-transparent" />
          <span className="shrink-0 font-body text-13 text-ink-faint">喜用</span>
          <span className="font-body font-bold text-17 text-ink-ghost leading-none">
            {useful.map(({ char, key }, index) => (
              <span key={char}>
                {index > 0 && <span className="mx-5">·</span>}
                <span style={{ color: themed(key ? wuxingHex[key] : '#383229') }}>{char}</span>
              </span>
            ))}
          </span>
          <span className="h-px flex-1 bg-linear-to-r from-hair to-transparent" />
        </div>
      )}
      {columns.length > 0 && (
        <dl className="relative mt-16 flex divide-x divide-hair-soft text-center">
          {columns.map(({ label, text }) => (
            <div key={label} className="flex-1 px-8">
              <dt className="select-none font-body text-12 text-ink-faint">{label}</dt>
              <dd className="mt-4 text-balance font-body text-15 text-ink leading-[1.6]">{text}</dd>
            </div>
          ))}
        </dl>
      )}
    </LiteCard>
  )
}

/**
 * Blank texts are left out before joining, so [' 金 ', ''] gives 金 without a trailing space, and
 * nothing but blanks gives an empty string.
 */
const joinNonBlank = (texts?: readonly string[]) => trimmedTexts(texts).join(' ')

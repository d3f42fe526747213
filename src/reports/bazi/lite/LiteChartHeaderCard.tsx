/*
 * Puts a person's name, gender, day stem and birth line above the pillars of the chart. What the
 * chart doesn't know is left undrawn: without a gender there is no gender badge, and an empty
 * birth line leaves no paragraph behind.
 */
import { hexToRgba } from '@/reports/kit/colorText.ts'
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { STEM_IMAGERY, stemElementStyle } from '@/shared/charts/chartSymbols.ts'
import { PillarBoxes } from '../chart/PillarBoxes.tsx'
import { birthLine } from '../data/birthLine.ts'
import type { BirthChart } from '../data/MingshuReportData.ts'
import { LiteCard } from './LiteCard.tsx'

const GENDER_BADGES = { male: '乾造 · 男命', female: '坤造 · 女命' }
const BADGE = 'select-none rounded-full border px-9 py-2 font-body text-12 leading-normal'

/** Whose chart it is. */
export function LiteChartHeaderCard({ chart, subjectName }: { chart: BirthChart; subjectName: string }) {
  const birth = birthLine(chart)
  return (
    <LiteCard>
      <div className="flex flex-wrap items-baseline gap-x-8 gap-y-6">
        <h1 className="font-body font-bold text-20 text-ink leading-tight">{subjectName}</h1>
        {chart.gender && (
          <span className={`${BADGE} border-hair text-ink-soft`}>{GENDER_BADGES[chart.gender]}</span>
        )}
        <DayMasterBadge stem={chart.day.gan} />
      </div>
      {birth && (
        <p className="mt-10 break-keep text-balance font-body text-13 text-ink-soft leading-[1.7]">{birth}</p>
      )}
      <div className="mt-14">
        <PillarBoxes pillars={chart} />
      </div>
    </LiteCard>
  )
}

/** As in 丙火 · 太阳. */
function DayMasterBadge({ stem }: { stem: string }) {
  // Has to run before the early return, since React needs the same hooks in the same order on each
  // render.
  const themed = useThemeColor()
  if (!stem) return null
  // One base colour serves text, fill and border. The opacity is put in before themed() is called,
  // so themed() also has to cope with rgba colours.
  const { base, wxChar } = stemElementStyle(stem)
  // A stem without an entry shows just itself and its element, with no dot after them.
  const image = STEM_IMAGERY[stem]
  return (
    <span
      className={BADGE}
      style={{
        color: themed(base),
        background: themed(hexToRgba(base, 0.08)),
        borderColor: themed(hexToRgba(base, 0.22)),
      }}
    >
      {stem + wxChar}
      {image && ` · ${image}`}
    </span>
  )
}

import { ProSubheading } from '../ProSection.tsx'

interface NearYearTipsProps {
  thisYear: string
  nextYear: string
  /** The single tip of older reports. */
  legacy: string
  /** Unknown for a report whose time says no year: the tips then go without. */
  todayYear?: number
}

/** Advice for the year of the report and the one after it. */
export function NearYearTips({ thisYear, nextYear, legacy, todayYear }: NearYearTipsProps) {
  const tips = [
    { label: '今年', year: todayYear, text: thisYear, color: 'text-cinnabar' },
    { label: '明年', year: todayYear && todayYear + 1, text: nextYear, color: 'text-wuxing-tu' },
  ].filter(({ text }) => text.trim())
  if (tips.length === 0 && !legacy.trim()) return null
  return (
    <div>
      <ProSubheading>近岁叮嘱</ProSubheading>
      {tips.length === 0 && <TipText text={legacy} />}
      <div className="flex divide-x divide-hair">
        {tips.map(({ label, year, text, color }) => (
          <div key={label} className="flex-1 px-14 first:pl-0 last:pr-0">
            <h4 className={`mb-6 flex select-none items-baseline gap-6 ${color}`}>
              {year && <span className="font-bold text-20 tabular-nums">{year}</span>}
              <span className="text-13">{label}</span>
            </h4>
            <TipText text={text} />
          </div>
        ))}
      </div>
    </div>
  )
}

const TipText = ({ text }: { text: string }) => (
  <p className="tv-prose text-left text-15 leading-[1.75]">{text}</p>
)

/*
 * Shows the tips for this year and the next side by side, or one general tip in their place. Tips
 * that are nothing but blanks count as missing, and when none is left there is no card.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import type { MingshuReportBody } from '../data/MingshuReportData.ts'
import { LiteCard } from './LiteCard.tsx'

interface LiteTipsCardProps {
  llm: MingshuReportBody
  todayYear?: number
}

export function LiteTipsCard({ llm, todayYear }: LiteTipsCardProps) {
  const thisYear = llm.tipThisYear.trim()
  const nextYear = llm.tipNextYear.trim()
  // The general tip steps in only when both yearly ones are blank, and then takes the 今年 block. A
  // report with just a tip for next year shows that one alone.
  const only = thisYear || nextYear ? '' : llm.tip.trim()
  if (!thisYear && !nextYear && !only) return null
  return (
    <LiteCard title="近岁叮嘱">
      <div className="flex divide-x divide-hair-soft">
        {(thisYear || only) && (
          <LiteTipBlock year={todayYear} tag="今年" color="#bd4a32" text={thisYear || only} />
        )}
        {nextYear && (
          <LiteTipBlock year={todayYear && todayYear + 1} tag="明年" color="#b0832e" text={nextYear} />
        )}
      </div>
    </LiteCard>
  )
}

interface LiteTipBlockProps {
  /** Left out for a report whose year nobody knows. */
  year?: number
  tag: string
  color: string
  text: string
}

/**
 * With a todayYear of 2026 the blocks are headed 2026 今年 and 2027 明年; without one, the tag stands
 * alone.
 */
function LiteTipBlock({ year, tag, color, text }: LiteTipBlockProps) {
  const themed = useThemeColor()
  return (
    <div className="flex-1 px-14 first:pl-0 last:pr-0">
      <h3
        className="flex select-none items-baseline gap-6 font-body font-bold"
        style={{ color: themed(color) }}
      >
        {year && <span className="text-18 tabular-nums">{year}</span>}
        <span className="text-13">{tag}</span>
      </h3>
      <p className="tv-prose mt-8 text-left font-body text-14 text-ink leading-[1.8]">{text}</p>
    </div>
  )
}

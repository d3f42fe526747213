/*
 * Lays out the lite report as one column over a scenery backdrop. The report is split once into
 * the chart, the written reading and the time it was generated, and the cards are handed what they
 * need of these. Nothing is tested for content here: a card leaves itself out, as the wealth card
 * does by returning null, so the order below is the order on screen. The title, its badge and the
 * link to the full report depend on optional props.
 */
import { AiLabelPill } from '@/reports/kit/AiLabelPill.tsx'
import { SceneryBackdrop } from '@/reports/kit/SceneryBackdrop.tsx'
import { landscapeSceneryBackground } from '@/reports/kit/scenery.ts'
import type { MingshuReportData } from '../data/MingshuReportData.ts'
import { reportYear } from '../data/reportYear.ts'
import { RizhuPersonaCard } from '../personas/RizhuPersonaCard.tsx'
import { LiteChartHeaderCard } from './LiteChartHeaderCard.tsx'
import { LiteHealthCard } from './LiteHealthCard.tsx'
import { LiteMarriageCard } from './LiteMarriageCard.tsx'
import { LiteShenshaCard } from './LiteShenshaCard.tsx'
import { LiteTipsCard } from './LiteTipsCard.tsx'
import { LiteTrendCard } from './LiteTrendCard.tsx'
import { LiteVerseCard } from './LiteVerseCard.tsx'
import { LiteWealthCard } from './LiteWealthCard.tsx'
import { LiteWuxingCard } from './LiteWuxingCard.tsx'

interface MingshuLiteReportProps {
  report: MingshuReportData
  /**
   * Only undefined brings in the default 命主. An empty string would be passed on as it is, so the
   * report page turns an empty query name into undefined.
   */
  subjectName?: string
  headerTitle?: string
  /** Shown under a title only. */
  headerBadge?: string
  /**
   * Without it the link at the foot isn't drawn.
   */
  onOpenPro?: () => void
}

/** The report at a glance: one column of cards. What it has nothing to say about is left out. */
export function MingshuLiteReport({
  report: { richChart: chart, report: llm, generatedAt },
  subjectName = '命主',
  headerTitle,
  headerBadge,
  onOpenPro,
}: MingshuLiteReportProps) {
  // Worked out once for both the trend and the tips, so that the year marked in the chart agrees
  // with the years over the tips. It comes from the report's own time and not from the clock: a
  // report opened a year later still marks the year it was generated in.
  const todayYear = reportYear(generatedAt)
  return (
    <div className="tv-report-selectable relative min-h-dvh-safe">
      <SceneryBackdrop scenery={landscapeSceneryBackground} />
      <div className="relative flex flex-col gap-12 px-16 pt-[calc(env(safe-area-inset-top,0px)+70px)] pb-32">
        {headerTitle && (
          <header className="-mt-24 mb-6 select-none text-center">
            <p className="indent-[8px] font-brush text-30 text-[#383229] leading-[1.1] tracking-[8px]">
              {headerTitle}
            </p>
            {headerBadge && <p className="mt-13 font-body text-13 text-ink-soft">{headerBadge}</p>}
          </header>
        )}
        <LiteChartHeaderCard chart={chart} subjectName={subjectName} />
        <RizhuPersonaCard
          gan={chart.day.gan}
          zhi={chart.day.zhi}
          gender={chart.gender}
          fallbackName={llm.headline.rizhuLabel}
        />
        <LiteWuxingCard chart={chart} llm={llm} />
        <LiteShenshaCard chart={chart} llm={llm} />
        <LiteWealthCard llm={llm} />
        <LiteHealthCard llm={llm} />
        <LiteMarriageCard llm={llm} />
        <LiteTrendCard chart={chart} llm={llm} todayYear={todayYear} />
        <LiteTipsCard llm={llm} todayYear={todayYear} />
        <LiteVerseCard llm={llm} />
        {onOpenPro && (
          <button
            type="button"
            className="tap-area relative mx-auto mt-8 select-none font-body text-15 text-report-accent"
            onClick={onOpenPro}
          >
            查看完整专业解读 →
          </button>
        )}
        <p className="mt-8 select-none text-center font-brush text-12 text-ink-faint">
          鹤 石 道 馆 · 栖 岩 解 象
        </p>
        <AiLabelPill tid="mingshu.ai-notice" />
      </div>
    </div>
  )
}

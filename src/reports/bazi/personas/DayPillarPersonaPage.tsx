/*
 * Shows the portrait that belongs to the person's day pillar, taken from the home cast. With a
 * cast, the card with the four pillars comes first if there is a chart, then the portrait and a
 * hint at the full report. Without one, WithoutHomeCast takes over the body and tells loading,
 * failure and missing birth data apart.
 */
import { WithoutHomeCast } from '@/account/profile/WithoutHomeCast.tsx'
import type { HomeChart } from '@/api/home/parseHomeCast.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { MINGSHU_RENGE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useHomeCast } from '@/state/hooks/homeHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { PillarBoxes } from '../chart/PillarBoxes.tsx'
import { birthLine } from '../data/birthLine.ts'
import { DayPillarPortrait } from './DayPillarPortrait.tsx'

export function DayPillarPersonaPage() {
  // Only data is read here, so loading and failing look alike to this component: both leave cast
  // empty. A cast that is already there keeps the portrait up, even when a later refresh fails.
  const { data: cast } = useHomeCast()
  return (
    <PageShell
      header={<SecondaryPageHeader title="日柱人格" onBack={backOrHome} />}
      bodyClassName="px-16 pt-16 pb-40"
    >
      {cast && (
        <div className="tv-report-selectable flex flex-col gap-12">
          {cast.chart && <DayPillarChartCard chart={cast.chart} />}
          <section
            className="rounded-16 border border-hair-soft bg-white px-18 pt-24 pb-22"
            data-testid="mingshu-renge.card"
          >
            <DayPillarPortrait stem={cast.dayPillar.day.gan} branch={cast.dayPillar.day.zhi} />
          </section>
          <p
            className="mt-8 select-none text-balance px-16 text-center font-body text-12 text-ink-faint leading-[1.8]"
            data-testid="mingshu-renge.hint"
          >
            性格只是一角，「生辰报告」为您和亲友深度解读人生节奏
          </p>
        </div>
      )}
      {!cast && (
        <WithoutHomeCast
          invitation="补全生辰与性别后可查看日柱人格"
          tids={{
            loading: 'mingshu-renge.loading',
            failed: 'mingshu-renge.failed',
            lacking: 'mingshu-renge.empty',
          }}
        />
      )}
    </PageShell>
  )
}

/**
 * Drawn only when the cast has a chart, since a day pillar can be known without one. The birth
 * line is left out when birthLine gives nothing to show, and the pillars then follow the heading
 * directly.
 */
function DayPillarChartCard({ chart }: { chart: HomeChart }) {
  const birth = birthLine(chart)
  return (
    <section
      className="rounded-16 border border-hair-soft bg-white px-18 py-20"
      data-testid="mingshu-renge.paipan"
    >
      <h2 className="font-body font-bold text-17 text-ink leading-tight">
        日柱「{chart.day.gan + chart.day.zhi}」人格画像
      </h2>
      {birth && (
        <p className="mt-8 mb-14 break-keep text-balance font-body text-13 text-ink-soft leading-[1.7]">
          {birth}
        </p>
      )}
      <PillarBoxes pillars={chart} />
    </section>
  )
}

/**
 * The named export is the bare page, which can be rendered without a login; this one adds the
 * login requirement, with the page's own path, and the page wrapper.
 */
export default wrapPage(withLoginRequired(DayPillarPersonaPage, MINGSHU_RENGE_PAGE_PATH))

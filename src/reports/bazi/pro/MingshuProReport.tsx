/*
 * Turns the report data into an ordered list of sections and renders them between a cover and a
 * closing footer. proSections makes the choices: it leaves out a chapter whose source texts or
 * cards are empty, and the component numbers what remains. Five chapters have no condition, so a
 * sparse report still has those. The year taken from generatedAt is worked out once and handed
 * down to the luck periods, the yearly key points and the near-year tips, so they agree on what
 * counts as this year.
 */
import type { ReactNode } from 'react'
import { mistHillsBackground } from '@/reports/kit/scenery.ts'
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import { classNames } from '@/ui/classNames.ts'
import type { MingshuReportBody, MingshuReportData } from '../data/MingshuReportData.ts'
import { reportYear } from '../data/reportYear.ts'
import { NearYearTips } from './advice/NearYearTips.tsx'
import { TopicAdvice } from './advice/TopicAdvice.tsx'
import { ClosingVerseBlock } from './ClosingVerseBlock.tsx'
import { ChartOverviewCards } from './elements/ChartOverviewCards.tsx'
import { StrengthGauge } from './elements/StrengthGauge.tsx'
import { WuxingBars } from './elements/WuxingBars.tsx'
import { YongJiPanel } from './elements/YongJiPanel.tsx'
import { PillarTable } from './PillarTable.tsx'
import { ProClosing } from './ProClosing.tsx'
import { ProParagraphs } from './ProParagraphs.tsx'
import { ProReportCover } from './ProReportCover.tsx'
import { ProSection, ProSubheading } from './ProSection.tsx'
import { ShenshaCardGrid } from './ShenshaCardGrid.tsx'
import { VernacularBubble } from './VernacularBubble.tsx'
import { LuckPeriodTable } from './years/LuckPeriodTable.tsx'
import { YearlyKeyPoints } from './years/YearlyKeyPoints.tsx'
import { YearToneLegend } from './years/YearToneLegend.tsx'

interface MingshuProReportProps {
  report: MingshuReportData
  /**
   * The default steps in for undefined alone. An empty string passes through, and the cover then
   * leaves the name out.
   */
  subjectName?: string
  /** Leaves room for the page's view switch. */
  underSwitch?: boolean
}

/** The report as a scholar reads it: a book of up to thirteen numbered sections. */
export function MingshuProReport({ report, subjectName = '命主', underSwitch }: MingshuProReportProps) {
  // The isolate class gives the article its own stacking context. The hills and the hairline frame
  // sit at -z-10, and without it they would slip behind the article's own background and vanish.
  return (
    <article
      className={classNames(
        'ms-rich tv-report-selectable relative isolate min-h-dvh-safe overflow-x-clip bg-surface-app px-27 pb-100 font-body text-ink',
        underSwitch
          ? 'ms-under-switch pt-[calc(env(safe-area-inset-top,0px)+4.375rem)]'
          : 'pt-[calc(env(safe-area-inset-top,0px)+2.5rem)]',
      )}
    >
      <MistHills />
      <div className="pointer-events-none absolute inset-9 -z-10 border border-hair" />
      <ProReportCover chart={report.richChart} subjectName={subjectName} />
      {proSections(report).map((section, index) => (
        <ProSection key={section.title} num={index + 1} title={section.title} legend={section.legend}>
          {section.content}
        </ProSection>
      ))}
      <ProClosing />
    </article>
  )
}

interface Section {
  /**
   * Doubles as the React key, so two sections of one report must not share a title. The two places
   * in adviceSection that use 专题建议 are alternatives and cannot meet.
   */
  title: string
  legend?: ReactNode
  content: ReactNode
}

/** What the report has something to say about, in the order of the book. */
function proSections({ richChart: chart, report, generatedAt }: MingshuReportData): Section[] {
  // May be undefined; the tips then show their labels without a year.
  const todayYear = reportYear(generatedAt)
  const { prose, baihua } = report
  // Palaces without paragraphs drop out here, so a lone subheading cannot appear. When none of the
  // three is left, the whole 六亲宫 section goes too.
  const relatives = [
    { title: '父母宫', paragraphs: prose.liuqin.fumu },
    { title: '婚姻宫', paragraphs: prose.liuqin.hunyin },
    { title: '子女宫', paragraphs: prose.liuqin.zinv },
  ].filter(({ paragraphs }) => paragraphs.length > 0)

  // Conditions are written as comparisons such as length > 0, because a bare length would put 0 in
  // the list, and the filter at the end removes false and nothing else.
  const sections: (Section | false)[] = [
    { title: '概览', content: <ChartOverviewCards chart={chart} report={report} /> },
    { title: '四柱', content: <PillarTable chart={chart} report={report} /> },
    { title: '五行能量', content: <WuxingBars chart={chart} /> },
    prose.zonglun.length > 0 && {
      title: '总论 · 取象挂画',
      content: (
        <>
          <ProParagraphs arr={prose.zonglun} />
          <VernacularBubble text={baihua.zonglun} />
        </>
      ),
    },
    {
      title: '旺衰与用神',
      content: (
        <>
          <StrengthGauge chart={chart} report={report} />
          <YongJiPanel report={report} />
          <VernacularBubble text={baihua.yongji} />
        </>
      ),
    },
    prose.geju.length > 0 && {
      title: '格局与财富',
      content: (
        <>
          <ProParagraphs arr={prose.geju} />
          <VernacularBubble text={baihua.geju} />
        </>
      ),
    },
    prose.xingge.length > 0 && { title: '性格心性', content: <ProParagraphs arr={prose.xingge} /> },
    report.shenSha.cards.length > 0 && {
      title: '神煞参照',
      content: (
        <>
          <ShenshaCardGrid report={report} />
          <VernacularBubble text={baihua.shensha} />
        </>
      ),
    },
    relatives.length > 0 && {
      title: '六亲宫',
      content: (
        <>
          {relatives.map(({ title, paragraphs }) => (
            <div key={title}>
              <ProSubheading>{title}</ProSubheading>
              <ProParagraphs arr={paragraphs} />
            </div>
          ))}
          <VernacularBubble text={baihua.liuqin} />
        </>
      ),
    },
    {
      title: '大运行程',
      content: (
        <>
          <LuckPeriodTable chart={chart} report={report} todayYear={todayYear} />
          <p className="tv-prose -mt-8 text-12 text-ink-faint leading-[1.7]">
            ※ 本报告年龄均按虚岁(传统计龄·通常比周岁大 1～2 岁)
          </p>
          <VernacularBubble text={baihua.dayun} />
        </>
      ),
    },
    chart.daYun.length > 0 &&
      report.liuNianNotes.length > 0 && {
        title: '流年关键节点',
        legend: <YearToneLegend />,
        content: <YearlyKeyPoints chart={chart} report={report} todayYear={todayYear} />,
      },
    adviceSection(report, todayYear),
    prose.jielun.length > 0 && { title: '结语', content: <ClosingVerseBlock arr={prose.jielun} /> },
  ]
  // Filtering comes before numbering, so the numbers have no gaps: without 总论, 旺衰与用神 moves from 05
  // to 04. The comparison with false also narrows the element type to Section.
  return sections.filter(section => section !== false)
}

/**
 * Picks one of three forms for the advice chapter: topics when the report has them, else the
 * health texts under 健康, else the near-year tips alone. The tips close the first two forms as
 * well.
 */
function adviceSection(report: MingshuReportBody, todayYear?: number): Section | false {
  const { topics, health, tipThisYear, tipNextYear, tip } = report
  // Built once and placed in whichever form is chosen. NearYearTips renders nothing when its three
  // texts are blank, so the first two forms can include it unchecked.
  const tips = (
    <NearYearTips thisYear={tipThisYear} nextYear={tipNextYear} legacy={tip} todayYear={todayYear} />
  )
  // Health is passed along as a fallback, so it still shows under 身体 when the topics bring no
  // paragraphs for the body.
  if (topics) {
    return {
      title: '专题建议',
      content: (
        <>
          <TopicAdvice topics={topics} healthFallback={health} />
          {tips}
        </>
      ),
    }
  }
  // The health texts are joined without a separator into a single paragraph, so they read as
  // running text and not as a list.
  if (health.length > 0) {
    return {
      title: '健康',
      content: (
        <>
          <ProParagraphs arr={[trimmedTexts(health).join('')]} />
          {tips}
        </>
      ),
    }
  }
  // Here the tips are the sole content, so the texts are checked before a section is made.
  // Otherwise the heading would stand over nothing, since NearYearTips would return null.
  return trimmedTexts([tipThisYear, tipNextYear, tip]).length > 0 && { title: '专题建议', content: tips }
}

/**
 * Scenery along the foot of the article, stretched to the full width of its box. It ignores the
 * pointer, and the colour function goes into mistHillsBackground so that the drawing is built from
 * themed colours.
 */
function MistHills() {
  const themed = useThemeColor()
  return (
    <div className="tv-report-part pointer-events-none absolute inset-x-0 bottom-0 -z-10">
      <div
        className="h-160 opacity-50"
        style={{ background: `${mistHillsBackground(themed)} 0 0 / 100% 100% no-repeat` }}
      />
    </div>
  )
}

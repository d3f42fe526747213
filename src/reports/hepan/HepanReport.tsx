/*
 * Lays out a parsed match report from top to bottom: both persons, their pillars, the radar, one
 * card for each angle and the closing advice. It fetches and checks nothing itself, so it relies
 * on parseHepanReport for filled texts and at least one angle. Optional parts disappear when their
 * data is absent. The two charts arrive together or not at all, which is why one check on charts
 * is enough before both are read.
 */
import type { ReactNode } from 'react'
import { GENDER_CHART_NAMES } from '@/shared/birth/birthText.ts'
import { HEPAN_RELATION_LABELS, HEPAN_STAGE_LABELS } from '@/shared/hepanRelations.ts'
import type { Gender } from '@/shared/Subject.ts'
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { CardReport, ReportCard } from '../kit/CardReport.tsx'
import { lakesideSceneryBackground } from '../kit/scenery.ts'
import { HepanAxisCard } from './HepanAxisCard.tsx'
import type { HepanChart, HepanReportData } from './HepanReportData.ts'
import { PillarRow } from './PillarRow.tsx'
import { pentagonRadarSvg } from './pentagonRadar.ts'

interface HepanReportProps {
  /**
   * Expected to come out of parseHepanReport; the relation and stage are used directly as keys
   * into the label tables, so an unknown value would break the subtitle.
   */
  report: HepanReportData
  /** In place of the first person's name. */
  aLabel?: string
}

/** How two persons match: their charts, the five angles, and what to make of it. */
export function HepanReport({ report, aLabel }: HepanReportProps) {
  const { charts, axes, trend, remind, bless, stageNote, relation, stage } = report
  // An empty label falls back to the name as well, since || is used rather than ??. The result
  // also feeds the pillar row and the note on unknown hours, so the first person is called the
  // same throughout the page.
  const aName = aLabel || report.aName
  const { bName } = report
  return (
    <CardReport
      tid="hepan-report"
      noticeTid="hepan-report.ai-notice"
      scenery={lakesideSceneryBackground}
      title="合盘报告"
      subtitle={`${HEPAN_RELATION_LABELS[relation]} · ${HEPAN_STAGE_LABELS[relation][stage]}`}
      house="鹤 石 道 馆 · 栖 岩 八 字"
    >
      <section className="rounded-16 border border-hair-soft bg-white px-16 py-16">
        <Person name={aName} gender={report.genderA} zodiac={report.zodA} chart={charts?.a} tid="birth-a" />
        <div className="my-12 flex select-none items-center gap-10">
          <span className="h-1 flex-1 bg-hair-soft" />
          <span className="flex size-26 -rotate-6 items-center justify-center rounded-full border border-report-accent/60 font-brush text-14 text-report-accent leading-none">
            合
          </span>
          <span className="h-1 flex-1 bg-hair-soft" />
        </div>
        <Person name={bName} gender={report.genderB} zodiac={report.zodB} chart={charts?.b} tid="birth-b" />
      </section>

      {charts && (
        <ReportCard title="两张盘" tid="hepan-report.pillars">
          <div className="flex flex-col gap-16">
            <PillarRow name={aName} pillars={charts.a.pillars} />
            <PillarRow name={bName} pillars={charts.b.pillars} isHighlighted />
          </div>
          <HourNote names={[charts.a.sixOnly && aName, charts.b.sixOnly && bName]} />
        </ReportCard>
      )}

      <ReportCard
        title="五角总览"
        extra={`${HEPAN_RELATION_LABELS[relation]}盘 · 五个角度`}
        tid="hepan-report.radar"
      >
        <div
          className="-mt-14 -mb-10 mx-auto bg-center bg-contain bg-no-repeat"
          style={{
            width: designPx(RADAR_SIZE),
            height: designPx(RADAR_SIZE),
            backgroundImage: svgCssImage(pentagonRadarSvg(axes, RADAR_SIZE, RADAR_PAD)),
          }}
          {...testIdProps('hepan-report.radar.chart')}
        />
        <p className="tv-prose font-bold text-15 leading-[1.8]">{trend}</p>
        <p className="mt-10 text-center text-12 text-ink-faint">每个角各自定星——形之所向，自有分寸</p>
      </ReportCard>

      {axes.map((axis, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the angles of a match keep their order
        <HepanAxisCard key={index} axis={axis} tid={`hepan-report.axis.${index}`} />
      ))}

      <ReportCard title="趋避与希望" tid="hepan-report.remind">
        <dl className="flex flex-col gap-10">
          {stageNote && (
            <Advice label="当下" tid="hepan-report.stage">
              {stageNote}
            </Advice>
          )}
          <Advice label="趋避">{remind}</Advice>
        </dl>
        <div className="mt-18 flex items-end gap-16">
          <p className="flex-1 text-balance font-brush text-16.5 leading-[1.75] tracking-[0.15625rem]">
            <Phrases>{bless}</Phrases>
          </p>
          <span className="flex size-34 shrink-0 select-none items-center justify-center rounded-4 bg-report-accent text-center font-brush text-12 text-white leading-[1.15]">
            <span className="w-[1em]">鹤石</span>
          </span>
        </div>
      </ReportCard>
    </CardReport>
  )
}

/**
 * Used twice: as the coordinate size of the SVG and, through designPx, as the size of the box that
 * shows it. Both must change together or the drawing is scaled. These constants may stand below
 * the component because they are read at render time, after the module has loaded.
 */
const RADAR_SIZE = 278
/**
 * Room around the pentagon for the labels, in SVG units. The radius is half the size less this:
 * 278 / 2 - 50 = 89.
 */
const RADAR_PAD = 50

interface PersonProps {
  name: string
  gender?: Gender
  zodiac?: string
  /**
   * Absent when either person's chart couldn't be parsed, as the parser then drops both.
   */
  chart?: HepanChart
  /**
   * Only the end of the test id: "birth-a" becomes "hepan-report.birth-a". It sits on the birth
   * line, so without that line there is no element to find.
   */
  tid: string
}

/**
 * Gender and zodiac are joined from whichever is present, so a lone zodiac 马 gives 属马 with no
 * stray dot. The mark for an unknown hour hangs on the birth line: a chart with sixOnly but no
 * birthLine shows neither here, though HourNote still names the person.
 */
const Person = ({ name, gender, zodiac, chart, tid }: PersonProps) => (
  <div className="flex items-baseline gap-12">
    <div className="min-w-0 flex-1">
      <p className="font-bold text-18 leading-[1.4]">{name}</p>
      <p className="mt-2 text-12 text-ink-soft">
        {[gender && GENDER_CHART_NAMES[gender], zodiac && `属${zodiac}`].filter(Boolean).join(' · ')}
      </p>
    </div>
    {chart?.birthLine && (
      <p className="text-right text-12 text-ink-faint" {...testIdProps(`hepan-report.${tid}`)}>
        {chart.birthLine}
        {chart.sixOnly && ' · 时辰未知'}
      </p>
    )}
  </div>
)

/** Names whose hour of birth is unknown. */
function HourNote({ names }: { names: (string | false)[] }) {
  // The caller passes false in place of a person whose hour is known. Filtering keeps the order,
  // so [我, 沈知微] reads 我、沈知微, and an empty result renders nothing.
  const unknown = names.filter(Boolean)
  return (
    unknown.length > 0 && (
      <p className="tv-prose mt-14 text-12 text-ink-faint leading-[1.7]">
        {unknown.join('、')}时辰未录，按六字合参——补全更准。
      </p>
    )
  )
}

/**
 * Must stand inside a dl: the div groups one dt with its dd. Spreading an undefined tid adds no
 * attributes, so an entry without an id needs no separate branch.
 */
const Advice = ({ label, tid, children }: { label: string; tid?: string; children: ReactNode }) => (
  <div className="flex gap-12 text-14 leading-[1.8]" {...(tid && testIdProps(tid))}>
    <dt className="shrink-0 select-none font-bold text-report-accent">{label}</dt>
    <dd className="tv-prose">{children}</dd>
  </div>
)

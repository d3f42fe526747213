/*
 * Shows a narrative report in one of two layers, a short one and a complete one, under an optional
 * photo. The section titles decide where a text goes: `groupNarrativeSections` sorts them into
 * photo notes, summary and detail, and each layer takes the groups it needs. The chosen layer is
 * the only state and lives in the outer component, so that both the segmented control and the
 * button of the short layer can change it. Without a photo the report is first rewritten to carry
 * its card summary as a section, and everything below works on that rewritten report.
 */
import { useState } from 'react'
import { SegmentedControl } from '@/ui/fields/SegmentedControl.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangNarrativeReport } from '../data/GuanxiangReportData.ts'
import { GuanxiangSheet, PhotoPlace } from '../GuanxiangSheet.tsx'
import { GuanxiangNarrativeCanvas } from '../photo/GuanxiangNarrativeCanvas.tsx'
import type { PhotoUrl } from '../photo/PhotoBox.tsx'
import { groupNarrativeSections, isVerdict, summaryAsSection } from './groupNarrativeSections.ts'
import { GuanxiangSectionCard, GuanxiangTopicCard, GuanxiangVerdictCallout } from './sectionCards.tsx'

/**
 * `as const` keeps the keys literal, so that `Layer` is 'summary' | 'full' and not just any
 * string. A further layer also needs a branch where the layers are rendered, since whatever isn't
 * 'summary' shows the full one.
 */
const LAYERS = [
  { key: 'summary', label: '速览' },
  { key: 'full', label: '完整' },
] as const
type Layer = (typeof LAYERS)[number]['key']

/**
 * Stands before the health note, and only where the variant is 'face'.
 */
const FACE_NOTE = '本报告按当前照片判断;若照片经过医美/较大修饰,会影响对先天特征的判断。'
const HEALTH_NOTE =
  '报告中涉及健康的说法只是从相理给的关注方向,不是医疗诊断;身体上真有不适请到正规医疗机构检查。'

interface GuanxiangReportProps {
  report: GuanxiangNarrativeReport
  photoUrl?: PhotoUrl
}

/** The report in titled texts: at a glance first, in full on request. */
export function GuanxiangReport({ report: written, photoUrl }: GuanxiangReportProps) {
  const [layer, setLayer] = useState<Layer>('summary')
  // Null counts as a photo: its URL is still to come, and the canvas is already rendered to hold
  // the place. Only undefined means that there is none.
  const hasPhoto = photoUrl !== undefined
  // Without a photo `cardSummary` is cleared and, unless a verdict section exists already, put in
  // front of the sections as one. The layers then find it by its title.
  const report = hasPhoto ? written : summaryAsSection(written)
  const { title, variant, anchors, cardSummary, subjectLabel } = report
  // Taken out of the layers, so that the note on the photo stays in view whichever of them is
  // open. Without such a section this is undefined and the paragraph is left out.
  const photoNote = groupNarrativeSections(report).meta[0]?.text
  return (
    <GuanxiangSheet
      title={title}
      subject={subjectLabel}
      notes={variant === 'face' ? [FACE_NOTE, HEALTH_NOTE] : [HEALTH_NOTE]}
    >
      {hasPhoto && (
        <PhotoPlace>
          <GuanxiangNarrativeCanvas
            photoUrl={photoUrl}
            anchors={anchors}
            variant={variant}
            oneLiner={cardSummary}
            alt={title}
          />
        </PhotoPlace>
      )}
      <div className="my-16" {...testIdProps('guanxiang.report.layer-toggle')}>
        <SegmentedControl options={LAYERS} value={layer} onChange={setLayer} />
      </div>
      {photoNote && (
        <p
          className="tv-prose mb-12 rounded-10 border border-hair px-14 py-10 text-13 text-ink-faint leading-[1.7]"
          {...testIdProps('guanxiang.report.photo-note')}
        >
          {photoNote}
        </p>
      )}
      {layer === 'summary' ? (
        <SummaryLayer report={report} onOpenFull={() => setLayer('full')} />
      ) : (
        <FullLayer report={report} />
      )}
    </GuanxiangSheet>
  )
}

/**
 * Picks what the short layer shows: at most one verdict and the other summary sections as numbered
 * topics. With a photo, a `cardSummary` and sections titled 一句话总评, 核心画像 and 照片条件, the verdict is
 * skipped and 核心画像 becomes topic 1.
 */
function SummaryLayer({ report, onOpenFull }: { report: GuanxiangNarrativeReport; onOpenFull: () => void }) {
  const { summary } = groupNarrativeSections(report)
  // The photo says it already.
  const verdict = report.cardSummary ? undefined : summary.find(isVerdict)
  // Verdict sections are dropped here even when the callout isn't shown. Otherwise the sentence on
  // the photo would come back as a topic.
  const topics = summary.filter(section => !isVerdict(section))
  // The hint fills the layer when there is neither a callout nor a topic, which can also happen
  // when the photo carries the verdict. The button below it doesn't depend on the content.
  return (
    <div className="flex flex-col gap-12" {...testIdProps('guanxiang.report.summary')}>
      {verdict && <GuanxiangVerdictCallout text={verdict.text} />}
      {topics.map((section, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a report's sections keep their order
        <GuanxiangTopicCard key={index} index={index + 1} {...section} />
      ))}
      {!verdict && topics.length === 0 && (
        <p className="py-20 text-center text-14 text-ink-faint">切到「完整」查看全部解读。</p>
      )}
      <button
        type="button"
        className="tap-area relative mx-auto mt-8 select-none text-15 text-cinnabar-d"
        onClick={onOpenFull}
      >
        查看完整解读 →
      </button>
    </div>
  )
}

/**
 * Unlike the short layer, this one shows a verdict section even if the photo carries a summary
 * too.
 */
function FullLayer({ report }: { report: GuanxiangNarrativeReport }) {
  // The photo group is left out, as its note stands above the layers. The summary sections come
  // before the details, whatever their order in the report.
  const { summary, detail } = groupNarrativeSections(report)
  // Only the very first entry can be emphatic, and only as a section card: if a verdict callout
  // opens the list, no card below it is emphasized.
  return (
    <div className="flex flex-col gap-12" {...testIdProps('guanxiang.report.full')}>
      {[...summary, ...detail].map((section, index) =>
        isVerdict(section) ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: a report's sections keep their order
          <GuanxiangVerdictCallout key={index} text={section.text} />
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: a report's sections keep their order
          <GuanxiangSectionCard key={index} {...section} emphatic={index === 0} />
        ),
      )}
    </div>
  )
}

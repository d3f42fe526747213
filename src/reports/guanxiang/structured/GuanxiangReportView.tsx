/*
 * Lays out a structured report from top to bottom: photo or verdict, face and palm parts,
 * dimensions, topics, lines and advice. It holds no state; which blocks appear follows from the
 * report and from two facts about the photo, whether there is one and whether the anchors fit it.
 * Anchors that can't be marked on the photo are turned into a list of texts, so that their
 * readings aren't lost. Most optional blocks are checked here and not in the components that draw
 * them, which would otherwise leave an empty frame under a heading.
 */
import type { ReactNode } from 'react'
import { guanxiangBranchTitle } from '@/shared/reports/reportTypes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangStructuredReport, PhotoAnchor } from '../data/GuanxiangReportData.ts'
import { CinnabarBar, GuanxiangSheet, PhotoPlace } from '../GuanxiangSheet.tsx'
import { GuanxiangPhotoCanvas } from '../photo/GuanxiangPhotoCanvas.tsx'
import type { PhotoUrl } from '../photo/PhotoBox.tsx'
import { GuanxiangVerdictCallout } from '../sections/sectionCards.tsx'
import { GuanxiangAdvice } from './GuanxiangAdvice.tsx'
import { GuanxiangDimensionCard } from './GuanxiangDimensionCard.tsx'
import { GuanxiangMainLines, GuanxiangPalmMounts } from './GuanxiangPalmParts.tsx'
import { GuanxiangPortraitCard } from './GuanxiangPortraitCard.tsx'
import { GuanxiangSantingCard } from './GuanxiangSantingCard.tsx'
import { GuanxiangWuguanRow } from './GuanxiangWuguanRow.tsx'
import { PartReadings } from './PartReadings.tsx'

const NOTE = '本报告按当前照片判断;仅相理关注方向,非医疗诊断。人生阶段为宽泛趋势,不推精确年份。'

interface GuanxiangReportViewProps {
  report: GuanxiangStructuredReport
  /**
   * Undefined means no photo and brings up the verdict callout instead; null means that the URL
   * isn't known yet and already renders the canvas.
   */
  photoUrl?: PhotoUrl
  /** False where the photo isn't the one that the anchors were placed on. */
  photoAnchorsSafe?: boolean
}

/** The report with dimensions. What it has nothing to say about is left out. */
export function GuanxiangReportView({ report, photoUrl, photoAnchorsSafe = true }: GuanxiangReportViewProps) {
  const { variant, subject, santing, wuguan, wuguanSummary, palmMounts, topics, mainLines, advice, moles } =
    report
  const hasPhoto = photoUrl !== undefined
  // Empty where the photo shows the anchors itself. Without a photo, or with one they weren't
  // placed on, they are listed below; `partsOf` drops anchors that have no part name, or neither a
  // detail nor a reading.
  const untoldParts = hasPhoto && photoAnchorsSafe ? [] : partsOf(report.anchors)
  // On the canvas, `photoUrl` and `anchors` have to come after the spread report: its own
  // `anchors` would otherwise override the empty list and put marks on a photo they don't belong
  // to. The section for 五官 opens for either the row or the summary, so each of the two is checked
  // again inside.
  return (
    <GuanxiangSheet title={guanxiangBranchTitle(variant)} subject={subjectLine(subject)} notes={[NOTE]}>
      {hasPhoto ? (
        <PhotoPlace>
          <GuanxiangPhotoCanvas
            {...report}
            photoUrl={photoUrl}
            anchors={photoAnchorsSafe ? report.anchors : []}
          />
        </PhotoPlace>
      ) : (
        <GuanxiangVerdictCallout text={report.cardSummary} />
      )}
      {untoldParts.length > 0 && (
        <div className="mt-12">
          <PartReadings parts={untoldParts} tid="guanxiang.report.anchor" />
        </div>
      )}
      {santing && (
        <Section title="面部比例">
          <GuanxiangSantingCard santing={santing} />
        </Section>
      )}
      {(wuguan.length > 0 || wuguanSummary) && (
        <Section title="五官定格">
          {wuguan.length > 0 && <GuanxiangWuguanRow wuguan={wuguan} />}
          {wuguanSummary && (
            <p
              className="tv-prose text-15 text-ink-soft leading-[1.75]"
              {...testIdProps('guanxiang.report.wuguan.summary')}
            >
              {wuguanSummary}
            </p>
          )}
        </Section>
      )}
      {palmMounts.length > 0 && (
        <Section title="掌丘">
          <GuanxiangPalmMounts mounts={palmMounts} />
        </Section>
      )}
      <Section title="五个维度">
        {report.dimensions.map((dimension, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a dimension may come twice
          <GuanxiangDimensionCard key={index} dim={dimension} />
        ))}
      </Section>
      {topics.length > 0 && (
        <Section title="核心画像">
          {topics.map((topic, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a report's topics keep their order
            <GuanxiangPortraitCard key={index} index={index + 1} {...topic} />
          ))}
        </Section>
      )}
      {mainLines.length > 0 && (
        <Section title="掌纹主线">
          <GuanxiangMainLines lines={mainLines} />
        </Section>
      )}
      {advice.length > 0 && (
        <Section title="综合建议">
          <GuanxiangAdvice advice={advice} />
        </Section>
      )}
      {moles && (
        <p
          className="tv-prose mt-20 rounded-12 bg-paper-2 px-16 py-12 text-14 text-ink-soft leading-[1.75]"
          {...testIdProps('guanxiang.report.moles')}
        >
          <span className="mr-10 select-none text-12 text-ink-faint">备注</span>
          {moles}
        </p>
      )}
    </GuanxiangSheet>
  )
}

/** What the marks on the photo say when they are tapped. */
const partsOf = (anchors: readonly PhotoAnchor[]) =>
  anchors.flatMap(({ part, detail, reading }) =>
    part && (detail || reading) ? [{ part, note: detail, reading }] : [],
  )

/**
 * Joins what is known with dots: a label 本人 and an age of 30 without a sex give "本人 · 30岁". The
 * age is compared with undefined, not tested for truth, so that 0 still gives "0岁";
 * `filter(Boolean)` then removes missing and empty pieces.
 */
const subjectLine = ({ label, sex, age }: GuanxiangStructuredReport['subject']) =>
  [label, sex, age !== undefined && `${age}岁`].filter(Boolean).join(' · ')

/**
 * Draws its heading whatever the children are, so the caller has to leave out the whole section
 * when there is nothing to put in it.
 */
const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mt-32 flex flex-col gap-12">
    <h2 className="flex select-none items-center gap-8 font-brush text-20 leading-[1.4]">
      <CinnabarBar />
      {title}
    </h2>
    {children}
  </section>
)

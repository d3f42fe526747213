/*
 * Draws the texts of a report as cards of different weight: a plain section, a numbered topic and
 * a tinted verdict. They hold no state and don't choose what to show; the reports that use them
 * sort the sections and count the topics. Section and topic cards build their test ids from the
 * title, so renaming a title changes the id as well.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { NarrativeSection } from '../data/GuanxiangReportData.ts'
import { CinnabarBar } from '../GuanxiangSheet.tsx'
import { VERDICT_TITLE } from './groupNarrativeSections.ts'

/** `emphatic`: it opens the report. */
export const GuanxiangSectionCard = ({
  title,
  text,
  emphatic = false,
}: NarrativeSection & { emphatic?: boolean }) => (
  <section
    className="rounded-14 border border-hair-soft bg-paper-card px-18 py-18"
    {...testIdProps(`guanxiang.report.section.${title}`)}
  >
    <h2 className="mb-8 flex select-none items-center gap-8 font-brush text-18 leading-[1.4] empty:hidden">
      <CinnabarBar />
      {title}
    </h2>
    <p
      className={classNames(
        'tv-prose',
        emphatic ? 'font-semibold text-16 text-ink leading-[1.625]' : 'text-15 text-ink-soft leading-[1.667]',
      )}
    >
      {text}
    </p>
  </section>
)

/** One of the few things to take away. */
export const GuanxiangTopicCard = ({ index, title, text }: NarrativeSection & { index: number }) => (
  <section
    className="relative overflow-clip rounded-14 border border-hair bg-paper-card py-16 pr-16 pl-20"
    {...testIdProps(`guanxiang.report.topic.${title}`)}
  >
    <span className="absolute inset-y-0 left-0 w-3 bg-gold" />
    <h2 className="mb-8 flex select-none items-center gap-10 font-semibold text-16 leading-[1.4]">
      <span className="flex size-22 shrink-0 items-center justify-center rounded-6 bg-gold/16 font-ui text-12 text-member-gold-ink tabular-nums">
        {index}
      </span>
      {title}
    </h2>
    <p className="tv-prose text-14 text-ink-soft leading-[1.75]">{text}</p>
  </section>
)

/**
 * Takes only the text, because the heading is the same constant by which `isVerdict` recognizes a
 * verdict section. The structured report has no such section and passes its `cardSummary` instead.
 */
export const GuanxiangVerdictCallout = ({ text }: { text: string }) => (
  <section
    className="rounded-14 border border-cinnabar/24 bg-cinnabar/8 px-18 py-16"
    {...testIdProps('guanxiang.report.verdict-callout')}
  >
    <h2 className="mb-8 flex select-none items-center gap-8 text-13 text-cinnabar-d leading-[1.4]">
      <CinnabarBar />
      {VERDICT_TITLE}
    </h2>
    <p className="tv-prose font-semibold text-16 leading-[1.7]">{text}</p>
  </section>
)

/*
 * Offers the reports that exist already, above a fixed button that starts a new one. The caller
 * supplies the texts, the reports and a lookup for locks; for each report a card is built from its
 * date and its lock icon. A tap hands the whole report back through `onUse`, while the bottom
 * button calls `onNew`. Nothing is fetched or remembered here, so closing the screen is up to the
 * caller.
 */
import { textOf } from '@/shared/looseFields.ts'
import { Icon } from '@/ui/Icon.tsx'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { reportLockIcon } from '../payloads/reportLocks.ts'
import type { ExistingDeliverable } from '../payloads/ritualStepPayloads.ts'
import { RitualBottomButton } from './RitualBottomButton.tsx'
import { RitualHeading } from './RitualHeading.tsx'
import { RitualScreenColumn } from './RitualScreenColumn.tsx'

interface ExistingReportChooserProps {
  texts: {
    eyebrow: string
    title: string
    /** A line break in it begins a new line. */
    body: string
    /** What such a report is called. */
    report: string
    /** Ends the line with its date. */
    made: string
    startNew: string
  }
  /** The reports add "-use" to it, the button "-new". */
  testId: string
  /**
   * Shown in the given order. The first card's test id ends in "-use" and all later ones share
   * "-use-extra". `artifactId` is the React key and must differ between reports.
   */
  reports: readonly ExistingDeliverable[]
  /** Nothing while nobody knows. */
  lockedFor: (artifactId: string) => boolean | undefined
  /**
   * Gets the report whatever its lock state: a locked card can be tapped too, so the caller has to
   * deal with the lock.
   */
  onUse: (report: ExistingDeliverable) => void
  onNew: () => void
}

/** There are reports about this already: one of them may do. */
export function ExistingReportChooser({
  texts,
  testId,
  reports,
  lockedFor,
  onUse,
  onNew,
}: ExistingReportChooserProps) {
  return (
    // Its button, which costs a card, stands where the tap came from.
    <RitualScreenColumn className="animate-mask-in" testId={testId} {...noDoubleTap}>
      <div className="safe-mt-exit flex min-h-0 flex-1 flex-col items-center overflow-y-auto overscroll-contain px-(--tv-ritual-page-x) pt-[40px] pb-180">
        <RitualHeading eyebrow={texts.eyebrow} title={texts.title} />
        <p className="mt-14 max-w-304 whitespace-pre-line text-balance text-center font-body text-14 text-ink-soft leading-[1.8]">
          {texts.body}
        </p>
        <div className="mt-26 flex w-full max-w-320 flex-col gap-12">
          {reports.map((report, index) => (
            <ReportCard
              key={report.artifactId}
              title={texts.report}
              dateLine={dateLine(report, texts.made)}
              lockIcon={reportLockIcon(lockedFor(report.artifactId))}
              onClick={() => onUse(report)}
              testId={`${testId}-use${index === 0 ? '' : '-extra'}`}
            />
          ))}
        </div>
      </div>
      <RitualBottomButton onClick={onNew} testId={`${testId}-new`}>
        {texts.startNew}
      </RitualBottomButton>
    </RitualScreenColumn>
  )
}

/**
 * One card's finished texts and icon. The card knows neither the report nor the lock rules.
 */
interface ReportCardProps {
  title: string
  dateLine: string
  /**
   * May be empty. The slot for it keeps its width, so titles line up whether or not a card has an
   * icon.
   */
  lockIcon: ReturnType<typeof reportLockIcon>
  onClick: () => void
  testId: string
}

const ReportCard = ({ title, dateLine, lockIcon, onClick, testId }: ReportCardProps) => (
  <button
    type="button"
    className="flex w-full items-center gap-12 rounded-14 border border-hair bg-paper-card px-16 py-14 text-left active:bg-paper-2"
    onClick={onClick}
    {...testIdProps(testId)}
  >
    <span className="flex w-16 shrink-0 justify-center">
      {lockIcon && (
        <Icon name={lockIcon} size={15} strokeWidth={lockIcon === 'check' ? 3 : 1.9} color="amber-warm" />
      )}
    </span>
    <span className="flex min-w-0 flex-1 flex-col gap-4">
      <span className="font-body text-16 text-ink">{title}</span>
      <span className="font-ui text-12 text-ink-faint tabular-nums">{dateLine}</span>
    </span>
    <span className="font-body text-14 text-cinnabar-2">调出 ›</span>
  </button>
)

/**
 * Turns a timestamp into the small line of a card. '2024-05-12T08:30:00Z' is cut to '2024-05-12'
 * and becomes '2024.05.12' followed by a space and `made`.
 */
function dateLine({ generatedAt }: ExistingDeliverable, made: string): string {
  // The first ten characters are taken as they stand, without any time zone conversion, so the day
  // is the one written in the record. A missing or empty text leads to 旧报告.
  const date = textOf(generatedAt)?.slice(0, 10)
  return date ? `${date.replaceAll('-', '.')} ${made}` : '旧报告'
}

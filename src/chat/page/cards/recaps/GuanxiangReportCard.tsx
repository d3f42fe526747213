/*
 * Shows a face or palm reading as a card: title, a tag for the type, the person's name and a
 * summary. Frame, tap and lock state are left to RecapFrame, which gets the remaining props.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { shortenLabel } from '../reportCardPayloads.ts'
import { type RecapCardProps, RecapFrame } from './RecapFrame.tsx'

interface GuanxiangReportCardProps extends RecapCardProps {
  title: string
  typeLabel?: string
  /** Whose face or palm was read. */
  subjectLabel?: string
  cardSummary?: string
}

/**
 * The ids of the type tag and the summary are built on this one, so changing it changes all three.
 */
const TID = 'chat.guanxiang-report-card'

export function GuanxiangReportCard({
  title,
  typeLabel,
  subjectLabel,
  cardSummary = '',
  ...card
}: GuanxiangReportCardProps) {
  // A locked card shows only the shortened form: a summary of 14 characters keeps 7 and an
  // ellipsis, while one of 10 stays whole.
  const summary = card.locked ? shortenLabel(cardSummary) : cardSummary
  return (
    <RecapFrame kind="guanxiang" tid={TID} hasFoot {...card}>
      <div className="font-brush text-19 text-ink">{title}</div>
      {(typeLabel || subjectLabel) && (
        <div className="mt-6 flex items-center gap-8 font-chat text-13 text-ink-soft">
          {typeLabel && (
            <span
              className="shrink-0 rounded-full border border-hair px-8 py-1 text-11"
              {...testIdProps(`${TID}.type`)}
            >
              {typeLabel}
            </span>
          )}
          <span className="truncate">{subjectLabel}</span>
        </div>
      )}
      {summary && (
        <p
          className="mt-10 text-justify font-chat text-14 text-ink-soft leading-[1.7]"
          {...testIdProps(`${TID}.summary`)}
        >
          {summary}
        </p>
      )}
    </RecapFrame>
  )
}

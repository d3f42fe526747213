/** A rating that goes against the thumb it was opened with. */
export const isOffLeanScore = (lean: 'up' | 'down', score: number) =>
  lean === 'up' ? score <= 2 : score >= 3

/** A report can be quoted as long as it is locked or can still be rated. */
export const canQuoteReport = ({
  quotable,
  stillRatable,
  locked,
}: {
  quotable: boolean
  stillRatable: boolean
  locked: boolean
}) => quotable && (stillRatable || locked)

/** The thumbs stand under the last message with a report, and only while that report can be read. */
export function isRatingAnchorHost({
  anchorId,
  hostMessageId,
  lastReportCardMessageId,
  lastReportCardLocked,
}: {
  anchorId?: string
  hostMessageId?: string
  lastReportCardMessageId?: string
  lastReportCardLocked?: boolean
}): boolean {
  const isLastReport = Boolean(hostMessageId) && hostMessageId === lastReportCardMessageId
  return Boolean(anchorId) && isLastReport && !lastReportCardLocked
}

/** "1" once the user wants no more questions about how a report was. */
export const RATE_HIDDEN_KEY = 'tv_rate_hidden'

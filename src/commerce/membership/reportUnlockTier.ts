import { ALLOWANCE_REPORT_TYPES, type ReportAllowance } from '@/api/commerce/parseReportAllowance.ts'
import { isReportType, REPORT_NOUNS, type ReportType } from '@/shared/reports/reportTypes.ts'
import { isOneOf } from '@/shared/values.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'

interface Tier {
  rank: number
  reportAllowance?: ReportAllowance
}

/** For someone who came to open a report. Null for any other text. */
export const reportUnlockBanner = (reportType: string | undefined): string | null =>
  isReportType(reportType)
    ? `你正在解锁一份${REPORT_NOUNS[reportType]}报告：只有含${REPORT_CARD_NAMES[reportType]}的档位能解开，其余档位已置灰。`
    : null

/** Whether a tier brings such cards. One that says nothing of cards may do so, but no tier reads a face or palm. */
export const bringsCards = ({ reportAllowance }: Partial<Tier>, reportType: ReportType) =>
  isOneOf(ALLOWANCE_REPORT_TYPES, reportType) && reportAllowance?.[reportType] !== 0

/** Whether someone who has no card gets one with this tier. A member holds a tier of `ownRank` already. */
export const helpsWithReport = (tier: Tier, reportType: ReportType, ownRank = Number.NEGATIVE_INFINITY) =>
  tier.rank > ownRank && bringsCards(tier, reportType)

/** What stands in place of buying a tier that is no help with the report; null where it is. */
export function reportGateForTier(tier: Tier, reportType: string | undefined, ownRank?: number) {
  if (!isReportType(reportType) || helpsWithReport(tier, reportType, ownRank)) return null
  if (bringsCards(tier, reportType)) return {}
  const cardName = REPORT_CARD_NAMES[reportType]
  return { buttonLabel: `不含${cardName}`, note: `该档不含${cardName}，开通也解不了这份报告` }
}

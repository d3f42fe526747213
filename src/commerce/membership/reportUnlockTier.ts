import { isReportType, REPORT_NOUNS } from '@/shared/reports/reportTypes.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import type { TierCard } from './tierCards.ts'

/** For someone who came to open a report. Null for any other text. */
export const reportUnlockBanner = (reportType: string | undefined): string | null =>
  isReportType(reportType)
    ? `你正在解锁一份${REPORT_NOUNS[reportType]}报告：只有含${REPORT_CARD_NAMES[reportType]}的档位能解开，其余档位已置灰。`
    : null

/** Why a tier is no help with the report; null where it is, or where nobody can tell. */
export function reportGateForTier({ reportAllowance }: TierCard, reportType: string | undefined) {
  if (!isReportType(reportType) || reportType === 'guanxiang' || reportAllowance?.[reportType] !== 0)
    return null
  const cardName = REPORT_CARD_NAMES[reportType]
  return { buttonLabel: `不含${cardName}`, note: `该档不含${cardName}，开通也解不了这份报告` }
}

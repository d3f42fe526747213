import type { UpgradeQuoteAnswer } from '@/api/commerce/planChangeEndpoints.ts'
import { isPositiveCount } from '@/shared/values.ts'

/** What a member pays to move to a higher tier of the same term, in minor units. */
export interface UpgradeQuote extends UpgradeQuoteAnswer {
  payableDiffCents: number
}

export function normalizeUpgradeQuote(answer: UpgradeQuoteAnswer): UpgradeQuote {
  const { payableDiffCents, diffCents } = answer
  const isPayable = isPositiveCount(payableDiffCents) && payableDiffCents <= diffCents
  return { ...answer, payableDiffCents: isPayable ? payableDiffCents : diffCents }
}

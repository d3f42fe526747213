import { optionalText } from '@/shared/looseFields.ts'
import { asPlainObject, isCount, isPositiveCount } from '@/shared/values.ts'

/** What a member pays to move to a higher tier of the same term, in minor units. */
export interface UpgradeQuote {
  /** Without a campaign. */
  diffCents: number
  payableDiffCents: number
  /** What is left of the current tier. */
  residualCents: number
  currency?: string
}

/** Throws where the answer names no price. */
export function normalizeUpgradeQuote(answer: unknown): UpgradeQuote {
  const { diffCents, payableDiffCents, residualCents, currency } = asPlainObject(answer) ?? {}
  if (!isPositiveCount(diffCents)) throw new TypeError('The upgrade quote has no price')
  const isPayable = isPositiveCount(payableDiffCents) && payableDiffCents <= diffCents
  return {
    diffCents,
    payableDiffCents: isPayable ? payableDiffCents : diffCents,
    residualCents: isCount(residualCents) ? residualCents : 0,
    currency: optionalText(currency),
  }
}

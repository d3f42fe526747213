/*
 * Finds the offer that is on sale now among those the server lists. The finders differ only in how
 * they narrow the list, by id, by product type or by type and term; newestActive then drops what
 * isn't active and picks the latest. All of them give null when nothing fits.
 */
import type { OrgSku, OrgSkuCatalog } from '@/api/commerce/parseOrgSkuListing.ts'
import { clock } from '@/shared/clock.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import { isSubscriptionSlot, SLOT_DEFAULT_CYCLE_MONTHS } from '@/shared/payments/subscriptionProducts.ts'
import { isPositiveCount } from '@/shared/values.ts'

/** The server sends whole numbers as numbers or as text. */
export function positiveWholeNumber(value: unknown): number | null {
  // "12" becomes 12. Blank text is left as text, because Number('') would make it 0; text that
  // isn't a number becomes NaN.
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return isPositiveCount(number) ? number : null
}

/** How long one payment lasts. */
export const termMonths = ({ cycleMonths, productType }: Pick<OrgSku, 'cycleMonths' | 'productType'>) =>
  positiveWholeNumber(cycleMonths) ?? defaultCycleMonths(productType)

/**
 * Null for a product that isn't a subscription slot, as it has no usual length.
 */
export const defaultCycleMonths = (productType: unknown) =>
  isSubscriptionSlot(productType) ? SLOT_DEFAULT_CYCLE_MONTHS[productType] : null

/** Each tier for each of its terms, where the server lists that; else the tiers alone. */
export function catalogOffers(
  catalog: OrgSkuCatalog | null | undefined,
  { preferTermOffers }: { preferTermOffers: boolean },
): OrgSku[] {
  // An empty list of term offers counts as none, so the plain items still fill the page.
  const termOffers = preferTermOffers ? entriesOf(catalog?.subscriptionTermOffers) : []
  return termOffers.length > 0 ? termOffers : entriesOf(catalog?.items)
}

export const findActiveOffer = (offers: readonly OrgSku[], id: string, nowMs?: number) =>
  newestActive(
    offers.filter(offer => offer.id === id),
    nowMs,
  )

export const pickActiveOffer = (offers: readonly OrgSku[], productType: string, nowMs?: number) =>
  newestActive(
    offers.filter(offer => offer.productType === productType),
    nowMs,
  )

/**
 * An offer without a usable cycleMonths counts with the default length of its slot.
 */
export const pickTermOffer = (
  offers: readonly OrgSku[],
  productType: string,
  months: number,
  nowMs?: number,
) =>
  newestActive(
    offers.filter(offer => offer.productType === productType && termMonths(offer) === months),
    nowMs,
  )

/**
 * filter makes a new array, so sort doesn't reorder the caller's list.
 */
function newestActive(offers: OrgSku[], nowMs = clock.now()): OrgSku | null {
  return offers.filter(offer => isOfferActiveAt(offer, nowMs)).sort(newestFirst)[0] ?? null
}

function isOfferActiveAt({ status, effectiveFrom, effectiveTo }: OrgSku, nowMs: number): boolean {
  // The start is included and the end is not: an offer ending exactly at nowMs is over. Comparing
  // with NaN is false, so a missing end never ends, while a missing start never begins.
  const hasEnded = timeOf(effectiveTo) <= nowMs
  return status === 'active' && timeOf(effectiveFrom) <= nowMs && !hasEnded
}

/** A time that can't be read is neither before nor after another. */
const timeOf = (isoTime: string | null | undefined) => Date.parse(isoTime ?? '')

/**
 * A difference of 0 or NaN is falsy and passes the decision on to the next line. Last come the
 * ids, compared as text with the greater one first, so the order doesn't depend on that of the
 * list.
 */
function newestFirst(one: OrgSku, other: OrgSku): number {
  return (
    timeOf(other.effectiveFrom) - timeOf(one.effectiveFrom) ||
    timeOf(other.createdAt) - timeOf(one.createdAt) ||
    (other.id > one.id ? 1 : -1)
  )
}

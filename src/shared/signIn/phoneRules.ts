/**
 * Bounds how many digits a phone number may have, depending on its region. A region code is
 * trimmed and upper-cased, then looked up in the table, and the upper bound found there cuts a
 * text down to size.
 */
interface PhoneLength {
  min: number
  max: number
}

/** The regions offered first, in this order. */
export const PRIORITY_PHONE_REGIONS = ['CN', 'HK', 'TW', 'MO', 'SG', 'MY', 'US', 'JP', 'KR', 'GB'] as const

/** Digits of a national number, without the calling code. */
export const PHONE_LENGTH_BY_REGION: Readonly<Record<string, PhoneLength>> = {
  CN: { min: 11, max: 11 },
  HK: { min: 8, max: 8 },
  TW: { min: 9, max: 9 },
  MO: { min: 8, max: 8 },
  US: { min: 10, max: 10 },
  CA: { min: 10, max: 10 },
  GB: { min: 10, max: 10 },
  SG: { min: 8, max: 8 },
  MY: { min: 9, max: 10 },
  TH: { min: 9, max: 9 },
  JP: { min: 10, max: 11 },
  KR: { min: 9, max: 10 },
  AU: { min: 9, max: 9 },
  DE: { min: 10, max: 11 },
  FR: { min: 9, max: 9 },
  ID: { min: 8, max: 12 },
  VN: { min: 9, max: 10 },
  PH: { min: 10, max: 10 },
  IN: { min: 10, max: 10 },
  AE: { min: 9, max: 9 },
}

export const DEFAULT_PHONE_LENGTH: PhoneLength = { min: 5, max: 15 }

export function normalizeRegionCode(region: string): string {
  return region.trim().toUpperCase()
}

export function phoneLengthForRegion(region: string): PhoneLength {
  const code = normalizeRegionCode(region)
  // Only the table's own keys count, never a property inherited by every object. A region without
  // an entry, such as "XX", gets 5 to 15 digits.
  return (Object.hasOwn(PHONE_LENGTH_BY_REGION, code) && PHONE_LENGTH_BY_REGION[code]) || DEFAULT_PHONE_LENGTH
}

export function maxPhoneDigits(region: string): number {
  return phoneLengthForRegion(region).max
}

/**
 * Drops the other characters before it cuts, so separators don't use up the length: "1234-56789"
 * for HK gives "12345678". The lower bound isn't checked here.
 */
export function sanitizePhoneDigits(text: string, region: string): string {
  return text.replace(/[^0-9]/g, '').slice(0, maxPhoneDigits(region))
}

/*
 * Prepares regions for a picker: bindings become rows with a Chinese name, which can then be
 * searched or split into popular ones and the rest. Each step returns a new array and leaves its
 * input alone.
 */
import { type CountryRegion, countryRegions } from '@/shared/signIn/countryRegions.ts'
import type { PhoneRegionBinding } from './phoneRegionState.ts'

/** Every region, for the logins that need no code. */
export const allRegionBindings: readonly PhoneRegionBinding[] = countryRegions.map(({ iso, dial }) => ({
  regionCode: iso,
  callingCode: `+${dial}`,
}))

/**
 * A region without a known name shows its code.
 */
export function regionRowsFromBindings(bindings: readonly PhoneRegionBinding[]): CountryRegion[] {
  const names = new Map(countryRegions.map(({ iso, nameZh }) => [iso, nameZh]))
  return bindings.map(({ regionCode, callingCode }) => ({
    iso: regionCode,
    dial: callingCode.replace(/^\+/, ''),
    nameZh: names.get(regionCode) ?? regionCode,
  }))
}

/** By code, calling code ("+85" and "85" alike) or part of the name. */
export function searchRegions(rows: readonly CountryRegion[], query: string): CountryRegion[] {
  const text = query.trim().toLowerCase()
  // A lone "+" leaves nothing here, and so matches every row.
  const digits = text.replace(/^\+/, '')
  return rows.filter(
    ({ iso, dial, nameZh }) =>
      !text ||
      iso.toLowerCase().startsWith(text) ||
      dial.startsWith(digits) ||
      nameZh.toLowerCase().includes(text),
  )
}

export function splitPopularRegions(rows: readonly CountryRegion[], popularCodes: readonly string[]) {
  // The set drops repeated codes, and a code without a row adds nothing. The order of the codes is
  // kept, not that of the rows.
  const popular = [...new Set(popularCodes)].flatMap(code => rows.find(({ iso }) => iso === code) ?? [])
  return { popular, rest: rows.filter(row => !popular.includes(row)) }
}

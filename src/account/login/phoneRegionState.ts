/*
 * Keeps the region of the phone number in step with the regions the server can send codes to. An
 * answer is parsed into bindings, then one region is picked from them, or the state becomes
 * unavailable with a reason. Nothing is changed in place: the caller gets a new state, and is told
 * whether the region was replaced.
 */
import type { ChannelConfig } from '@/api/accountEndpoints.ts'
import { textsOf } from '@/shared/looseFields.ts'
import { isPlainObject } from '@/shared/values.ts'

/** A region to which codes can be sent. */
export interface PhoneRegionBinding {
  regionCode: string
  /** Begins with "+". */
  callingCode: string
}

/**
 * While available, bindings hold at least one entry, and popular names only regions found among
 * them.
 */
export interface PhoneRegionState {
  status: 'loading' | 'available' | 'unavailable'
  unavailableReason?: 'fetch-failed' | 'no-region'
  region: string
  callingCode: string
  bindings: readonly PhoneRegionBinding[]
  /** Codes of the bindings that are offered first. */
  popular: readonly string[]
}

export const INITIAL_PHONE_REGION_STATE: PhoneRegionState = {
  status: 'loading',
  region: 'CN',
  callingCode: '+86',
  bindings: [],
  popular: [],
}

export type RegionInput = { config: Partial<ChannelConfig> | null } | { failed: true }

interface ResolveOptions {
  /** Passwords work everywhere: the region may lie outside the bindings. */
  preserveIdentity: boolean
  /** The region was chosen, and stays while the server serves it. */
  identityLocked?: boolean
}

/** Null when no entry can be used. */
export function parsePhoneRegionBindings(list: unknown): PhoneRegionBinding[] | null {
  const bindings = new Map<string, PhoneRegionBinding>()
  for (const entry of Array.isArray(list) ? list : []) {
    if (!isPlainObject(entry)) continue
    const { regionCode, callingCode } = entry
    // The first entry of a region wins, but only a usable one takes the place: an entry with a bad
    // calling code doesn't block a later good one.
    if (typeof regionCode !== 'string' || !regionCode || bindings.has(regionCode)) continue
    if (typeof callingCode !== 'string' || !callingCode.startsWith('+')) continue
    bindings.set(regionCode, { regionCode, callingCode })
  }
  return bindings.size > 0 ? [...bindings.values()] : null
}

/**
 * Unless told otherwise, a region counts as locked once the state is available, so a later answer
 * doesn't move it while it is still served.
 */
export function resolvePhoneRegionState(
  state: PhoneRegionState,
  input: RegionInput,
  { preserveIdentity, identityLocked = state.status === 'available' }: ResolveOptions,
): { state: PhoneRegionState; regionReplaced: boolean } {
  const { region, callingCode } = state
  // Region and calling code stay as they were, and no replacement is reported, so a number already
  // typed can be kept.
  const unavailable = (unavailableReason: PhoneRegionState['unavailableReason']) => ({
    state: {
      status: 'unavailable',
      unavailableReason,
      region,
      callingCode,
      bindings: [],
      popular: [],
    } as const,
    regionReplaced: false,
  })

  const config = 'config' in input ? input.config : null
  if (!config) return unavailable('fetch-failed')
  const bindings = parsePhoneRegionBindings(config.supportedPhoneRegions)
  const first = bindings?.[0]
  if (!bindings || !first) return unavailable('no-region')

  const bindingOf = (code?: string) => bindings.find(({ regionCode }) => regionCode === code)
  const popular = textsOf(config.popularRegions).filter(bindingOf)
  const served = { status: 'available', bindings, popular } as const
  // Popular and bindings are still taken over, so a later switch to codes can check the region
  // against them.
  if (preserveIdentity) return { state: { ...served, region, callingCode }, regionReplaced: false }

  const proposed = bindingOf(config.defaultRegion) ?? bindingOf(popular[0]) ?? first
  // With HK as default and CN locked, CN stays if served, else HK is taken. The calling code comes
  // from the binding too, never from the old state.
  const chosen = (identityLocked && bindingOf(region)) || proposed
  return {
    state: { ...served, region: chosen.regionCode, callingCode: chosen.callingCode },
    regionReplaced: chosen.regionCode !== region,
  }
}

/** Whether codes can be sent to the selected region. */
export function isServedRegion({ status, region, bindings }: PhoneRegionState): boolean {
  return status === 'available' && bindings.some(({ regionCode }) => regionCode === region)
}

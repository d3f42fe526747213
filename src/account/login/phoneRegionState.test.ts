/*
 * Checks how the server's region list is read and which region the form ends up with. The cases
 * start from the initial state, region CN, and change only the config or the options.
 */
import { expect, test } from 'vitest'
import {
  INITIAL_PHONE_REGION_STATE,
  parsePhoneRegionBindings,
  resolvePhoneRegionState,
} from './phoneRegionState.ts'

const binding = (regionCode: string, callingCode: string) => ({ regionCode, callingCode })
/**
 * SG stands first and CN last, so that falling back to the first served region can't be mistaken
 * for keeping the initial one.
 */
const SERVED = [binding('SG', '+65'), binding('HK', '+852'), binding('CN', '+86')]

test('only the first usable entry of each region counts', () => {
  // Of these five, null, the empty region code and the calling code without "+" are skipped, and
  // the second CN comes too late.
  const list = [null, binding('', '+1'), binding('US', '1'), binding('CN', '+86'), binding('CN', '+87')]
  expect(parsePhoneRegionBindings(list)).toEqual([binding('CN', '+86')])
  expect(parsePhoneRegionBindings([binding('US', '1')])).toBeNull()
  expect(parsePhoneRegionBindings({ regionCode: 'CN' })).toBeNull()
})

// The rows go down the order of preference: default, popular, first served. The last two show what
// overrides it.
test.each([
  { name: 'the server’s default region', config: { defaultRegion: 'HK' }, region: 'HK' },
  {
    name: 'the first popular region, where the default isn’t served',
    config: { defaultRegion: 'US', popularRegions: ['JP', 'CN'] },
    region: 'CN',
  },
  { name: 'the first served region otherwise', config: { popularRegions: 'HK' as never }, region: 'SG' },
  {
    name: 'the chosen region, while it is served',
    config: { defaultRegion: 'SG' },
    options: { identityLocked: true },
    region: 'CN',
  },
  {
    name: 'any region with a password',
    config: { defaultRegion: 'SG' },
    options: { preserveIdentity: true },
    from: { region: 'LA', callingCode: '+856' },
    region: 'LA',
  },
])('the form starts with $name', ({ config, options, from, region }) => {
  const { state, regionReplaced } = resolvePhoneRegionState(
    { ...INITIAL_PHONE_REGION_STATE, ...from },
    { config: { supportedPhoneRegions: SERVED, ...config } },
    { preserveIdentity: false, ...options },
  )
  expect(state).toMatchObject({ status: 'available', region })
  // A replacement is reported only when the region differs from the one before, which is CN unless
  // the row names another.
  expect(regionReplaced).toBe(region !== (from?.region ?? 'CN'))
})

// The calling code survives a failure, so the form still has one to show.
test.each([
  { input: { failed: true } as const, reason: 'fetch-failed' },
  { input: { config: null }, reason: 'fetch-failed' },
  { input: { config: { supportedPhoneRegions: [] } }, reason: 'no-region' },
])('no codes can be sent: $reason', ({ input, reason }) => {
  const { state } = resolvePhoneRegionState(INITIAL_PHONE_REGION_STATE, input, { preserveIdentity: false })
  expect(state).toMatchObject({ status: 'unavailable', unavailableReason: reason, callingCode: '+86' })
})

/*
 * Holds our own detection against Capacitor's, so that a difference between the two shows up here.
 */
import { Capacitor } from '@capacitor/core'
import { afterEach, expect, test, vi } from 'vitest'
import { currentNativePlatform } from './currentNativePlatform.ts'

// A bridge left over would spoil the next case: androidBridge is looked at first and would hide
// the iOS one.
afterEach(() => vi.unstubAllGlobals())

test.each([
  { platform: 'android', globals: { androidBridge: {} } },
  { platform: 'ios', globals: { webkit: { messageHandlers: { bridge: {} } } } },
  { platform: 'web', globals: {} },
])('knows $platform like the shell’s runtime does', ({ platform, globals }) => {
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value)
  expect([currentNativePlatform(), Capacitor.getPlatform()]).toEqual([platform, platform])
})

/*
 * Tests the WeChat side of the shell with the native plugin mocked: the published availability and
 * its listeners, the parsing of answers, and the bridge that turns failures into results. The
 * availability is module state shared by the tests, so it is put back after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  onAppPayAvailabilityChange,
  parseAppPayAvailability,
  publishAppPayAvailability,
  readAppPayAvailability,
} from './appPayAvailability.ts'
import { nativeWechatBridge } from './nativeWechatBridge.ts'
import { shellAppIdMissing, shellAppPayUnavailable, shellEnvironment } from './shellEnvironment.ts'
import { TavikWechat } from './wechatPlugin.ts'

// The factory replaces the module also for the dynamic import in `loadWechatPlugin`, so both that
// import and this file get the same mock functions.
vi.mock('./wechatPlugin.ts', () => ({
  TavikWechat: { isAppPayAvailable: vi.fn(), authorize: vi.fn(), appPay: vi.fn() },
}))

const notInstalled = { available: false, reasonCode: 'wechat_not_installed' } as const
const withoutAppId = { available: false, reasonCode: 'app_id_missing' } as const

// Stands for the phone shell around the app. In a plain browser `loadWechatPlugin` rejects, and
// the mocks would never be reached.
beforeEach(() => vi.stubGlobal('androidBridge', {}))
afterEach(() => {
  vi.unstubAllGlobals()
  // This is the value the module starts with; without it the next test would begin with whatever
  // was published last.
  publishAppPayAvailability(notInstalled)
})

test('who can pay with WeChat is told once for each change', () => {
  const broken = vi.fn(() => {
    throw new Error('listener')
  })
  const listener = vi.fn()
  // Subscribed first, so that its error would keep `listener` from being called if publishing let
  // it through.
  onAppPayAvailabilityChange(broken)
  const unsubscribe = onAppPayAvailabilityChange(listener)
  // A copy with the same reason is no change: reasons are compared, not objects.
  publishAppPayAvailability({ ...notInstalled })
  expect(listener).not.toHaveBeenCalled()
  publishAppPayAvailability(withoutAppId)
  publishAppPayAvailability({ ...withoutAppId })
  expect(listener).toHaveBeenCalledOnce()
  // With "app_id_missing" on Android both hold: the app can't pay here, and the reason is the
  // missing account.
  expect([shellAppPayUnavailable, shellAppIdMissing].map(is => is(shellEnvironment()))).toEqual([true, true])

  publishAppPayAvailability({ available: true })
  // `toEqual` would overlook a reason that is undefined, but not one left over from the state
  // before.
  expect(shellEnvironment()).toEqual({
    frameworkEnv: 'h5',
    shell: true,
    platform: 'android',
    shellAppPayAvailable: true,
    shellIapAvailable: false,
  })
  unsubscribe()
  publishAppPayAvailability(notInstalled)
  // The two calls are for "app_id_missing" and for the available state; the third change came
  // after unsubscribing.
  expect(listener).toHaveBeenCalledTimes(2)
})

test('anything but a clear yes is a no', async () => {
  // The string "true" isn't the boolean, and "tired" is no known reason, so both fall back to
  // "wechat_not_installed". A known reason is kept.
  expect(
    [{ available: 'true' }, withoutAppId, { reasonCode: 'tired' }, null].map(parseAppPayAvailability),
  ).toEqual([notInstalled, withoutAppId, notInstalled, notInstalled])
  vi.mocked(TavikWechat.isAppPayAvailable).mockRejectedValue(new Error('no shell'))
  await expect(readAppPayAvailability()).resolves.toEqual(notInstalled)
})

// Where `outcome` is a string, it is the reason code of the failure expected. An answer that
// arrives but doesn't parse has another code than a plugin that throws.
test.each([
  { answer: { outcome: 'success', authCode: 'c' }, outcome: { outcome: 'success', authCode: 'c' } },
  { answer: { outcome: 'cancel' }, outcome: { outcome: 'cancel' } },
  { answer: { outcome: 'fail', reasonCode: 'denied' }, outcome: { outcome: 'fail', reasonCode: 'denied' } },
  { answer: { outcome: 'success', authCode: 'c', extra: 1 }, outcome: 'invalid_native_auth_response' },
  { answer: { outcome: 'success', authCode: ' ' }, outcome: 'invalid_native_auth_response' },
  { answer: 'success', outcome: 'invalid_native_auth_response' },
  { answer: new Error('no plugin'), outcome: 'native_auth_unavailable' },
])('an authorisation answered with $answer', async ({ answer, outcome }) => {
  const authorize = vi.mocked(TavikWechat.authorize)
  // An `Error` in the table stands for a rejected call, anything else for the value the plugin
  // resolves with.
  if (answer instanceof Error) authorize.mockRejectedValue(answer)
  else authorize.mockResolvedValue(answer)
  await expect(nativeWechatBridge.authorize()).resolves.toEqual(
    typeof outcome === 'string' ? { outcome: 'fail', reasonCode: outcome } : outcome,
  )
})

test('a payment that WeChat doesn’t report properly counts as failed', async () => {
  const order = { appid: 'a', partnerid: 'p', prepayid: 'x', noncestr: 'n', timestamp: '1', sign: 's' }
  const appPay = vi.mocked(TavikWechat.appPay)
  // The answers are used up in this order, one for each payment. "success" belongs to
  // authorisations and is no payment status, so it counts as "fail".
  appPay.mockResolvedValueOnce({ status: 'ok' }).mockResolvedValueOnce({ status: 'success' })
  appPay.mockRejectedValueOnce(new Error('no plugin'))
  const pay = () => nativeWechatBridge.appPay(order)
  expect([await pay(), await pay(), await pay()]).toEqual(['ok', 'fail', 'fail'])
  expect(appPay).toHaveBeenLastCalledWith(order)
})

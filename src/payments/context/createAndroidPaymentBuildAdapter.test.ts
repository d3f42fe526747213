/*
 * Checks the Android payment adapter against a fake grant issuer, a fake WeChat bridge and a fake
 * clock. Each test builds its own adapter through `startAdapter` and changes an answer of the
 * fakes where it needs another course. The first group follows a context from the platform check
 * to the grant, the second a launch from its guards to its outcome. Several cases also check which
 * fakes were not called, because a refusal has to come before WeChat opens.
 */
import { describe, expect, test, vi } from 'vitest'
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import type { AppPayAvailability } from '@/platform/wechat/appPayAvailability.ts'
import type { AppPayStatus } from '@/platform/wechat/nativeWechatBridge.ts'
import type { NativeAuthOutcome } from '@/platform/wechat/parseNativeAuthOutcome.ts'
import { shellEnvironment } from '@/platform/wechat/shellEnvironment.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import { createAndroidPaymentBuildAdapter } from './createAndroidPaymentBuildAdapter.ts'

const { now } = fakeClock()
/**
 * The lifetime counts from the same fake `now` that the adapter gets, so `grant(59_999)` has
 * exactly 59,999 ms left when it is checked.
 */
const grant = (validForMs = 60_000) => ({
  grantToken: 'grant',
  surface: 'native_shell',
  expiresAt: new Date(now() + validForMs).toISOString(),
})
const rejected = { status: 'unavailable', reasonCode: 'PAYMENT_CONTEXT_PROOF_REJECTED' }
/**
 * What `parseContextGrant` makes of the default `grant()`: its three fields and a `status`. The
 * expiry is equal too, because the clock isn't advanced between the two calls.
 */
const context = { status: 'ready', ...grant() } as ReadyPaymentContext

interface Phone {
  platform?: string
  version?: string
  appPay?: AppPayAvailability
}

/**
 * Without arguments it is an Android phone with a version and a usable WeChat, whose user agrees
 * and gets a grant for a minute. The spies are returned as well, so that a test can change one
 * answer and count the calls.
 */
function startAdapter({ platform = 'android', version = '0.0.1', appPay = { available: true } }: Phone = {}) {
  const issue = vi.fn(async (_body: object): Promise<unknown> => grant())
  const bridge = {
    authorize: vi.fn(async (): Promise<NativeAuthOutcome> => ({ outcome: 'success', authCode: 'code' })),
    appPay: vi.fn(async (): Promise<AppPayStatus> => 'ok'),
  }
  const adapter = createAndroidPaymentBuildAdapter({
    transport: { issue },
    clientPaymentVersion: () => version,
    now,
    platform: () => platform,
    bridge,
    probeAppPay: async () => appPay,
  })
  return { adapter, acquire: () => adapter.acquireContext({ flow: 'recharge' }), issue, bridge }
}

describe('the context of a payment', () => {
  test('is a grant for WeChat’s word', async () => {
    const { acquire, issue } = startAdapter()
    await expect(acquire()).resolves.toEqual(context)
    expect(issue).toHaveBeenCalledExactlyOnceWith({ authCode: 'code', clientPaymentVersion: '0.0.1' })
    // Acquiring a context also publishes what the probe found, and the shell environment shows it.
    expect(shellEnvironment().shellAppPayAvailable).toBe(true)
  })

  test.each([
    {
      name: 'outside the phone shell',
      phone: { platform: 'web' },
      reason: 'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE',
    },
    { name: 'without a version', phone: { version: ' ' }, reason: 'CLIENT_UPGRADE_REQUIRED' },
    {
      name: 'without WeChat',
      phone: { appPay: { available: false, reasonCode: 'wechat_not_installed' } as const },
      reason: 'PAYMENT_CONTEXT_PROOF_REJECTED',
    },
  ])('isn’t even asked for $name', async ({ phone, reason }) => {
    const { acquire, issue, bridge } = startAdapter(phone)
    await expect(acquire()).resolves.toEqual({ status: 'unavailable', reasonCode: reason })
    // All three cases return before `authorize`. The version of a single space counts as blank,
    // just like an empty one.
    expect(bridge.authorize).not.toHaveBeenCalled()
    expect(issue).not.toHaveBeenCalled()
  })

  test('only hands payments over where the shell has no account at WeChat', async () => {
    const { acquire, issue, bridge } = startAdapter({
      appPay: { available: false, reasonCode: 'app_id_missing' },
    })
    // The first grant has only a second left and is still accepted, because the minimum of a
    // minute is checked in `authorizedContext`, which this path skips. The second request rejects,
    // which ends as an unavailable context.
    issue.mockResolvedValueOnce(grant(1000)).mockRejectedValueOnce(new Error('offline'))
    await expect(acquire()).resolves.toMatchObject({ status: 'ready' })
    expect(issue).toHaveBeenCalledWith({ handoffOnly: true, clientPaymentVersion: '0.0.1' })
    await expect(acquire()).resolves.toEqual(rejected)
    expect(bridge.authorize).not.toHaveBeenCalled()
  })

  test('must last a minute: one more try, then none', async () => {
    const { acquire, issue, bridge } = startAdapter()
    // One millisecond short of the minimum, so this grant is dropped and a second authorisation
    // follows. Its default grant has exactly 60,000 ms left, which is enough.
    issue.mockResolvedValueOnce(grant(59_999))
    await expect(acquire()).resolves.toEqual(context)
    issue.mockResolvedValue(grant(59_999))
    await expect(acquire()).resolves.toEqual(rejected)
    // Two authorisations for each of the two calls: the count of tries starts again with every
    // call.
    expect(bridge.authorize).toHaveBeenCalledTimes(4)
  })

  test('is refused when the user declines', async () => {
    const { acquire, issue, bridge } = startAdapter()
    bridge.authorize.mockResolvedValue({ outcome: 'cancel' })
    await expect(acquire()).resolves.toEqual(rejected)
    expect(issue).not.toHaveBeenCalled()
  })

  test('proves a checkout only where it was granted', async () => {
    const { adapter } = startAdapter()
    await expect(adapter.freshCheckoutProof({ context })).resolves.toEqual({ surface: 'native_shell' })
    // The cast gets a surface past the compiler that the adapter must also refuse at run time.
    const foreign = { ...context, surface: 'weapp' } as unknown as ReadyPaymentContext
    await expect(adapter.freshCheckoutProof({ context: foreign })).rejects.toThrow('native_shell surface')
  })

  // Each answer spoils a good grant in one point: a key too many, another surface, a blank token,
  // an expiry that is no date. The parser returns null for it, and the adapter doesn't authorise
  // again after that.
  test.each([
    { ...grant(), extra: 1 },
    { ...grant(), surface: 'weapp' },
    { ...grant(), grantToken: ' ' },
    { ...grant(), expiresAt: 'soon' },
  ])('is refused for a grant like %o', async answer => {
    const { acquire, issue } = startAdapter()
    issue.mockResolvedValue(answer)
    await expect(acquire()).resolves.toEqual(rejected)
  })
})

describe('a launch', () => {
  const appPay = { appid: 'a', partnerid: 'p', prepayid: 'x', noncestr: 'n', timestamp: '1', sign: 's' }
  const launch: ClientLaunch = { launchType: 'wechat_app', paymentTransactionId: 'tx', appPay }

  // "ok" and "fail" end alike, since neither settles the payment. Only "cancel" is passed on as
  // the user's own decision.
  test.each<{ status: AppPayStatus; outcome: string }>([
    { status: 'ok', outcome: 'outcome_unknown' },
    { status: 'fail', outcome: 'outcome_unknown' },
    { status: 'cancel', outcome: 'explicit_cancel' },
  ])('that WeChat calls "$status" is $outcome', async ({ status, outcome }) => {
    const { adapter, bridge } = startAdapter()
    bridge.appPay.mockResolvedValue(status)
    await expect(adapter.launch({ context, clientLaunch: launch })).resolves.toEqual({
      paymentTransactionId: 'tx',
      launchType: 'wechat_app',
      outcome,
    })
  })

  // The first two share a message because the adapter tests platform, surface and launch type in
  // one condition. The third passes that condition and fails when its parameters are parsed.
  test.each<{ name: string; phone?: Phone; clientLaunch: ClientLaunch; message: string }>([
    {
      name: 'of another kind',
      clientLaunch: { launchType: 'wechat_h5', paymentTransactionId: 'tx', h5Url: 'u' },
      message: '[payment.android] only the server-issued wechat_app launch is supported',
    },
    {
      name: 'outside the phone shell',
      phone: { platform: 'web' },
      clientLaunch: launch,
      message: '[payment.android] only the server-issued wechat_app launch is supported',
    },
    {
      name: 'with a part too many',
      clientLaunch: { ...launch, appPay: { ...appPay, extra: '1' } },
      message: '[payment.android] malformed server-issued APP Pay launch',
    },
  ])('$name never reaches WeChat', async ({ phone, clientLaunch, message }) => {
    const { adapter, bridge } = startAdapter(phone)
    await expect(adapter.launch({ context, clientLaunch })).rejects.toThrow(message)
    expect(bridge.appPay).not.toHaveBeenCalled()
  })
})

/*
 * Sets up a simulated shop for payment tests: the app's own purchase run, readiness and hand-off
 * code works against a server, a WeChat and a mini-program held in memory. These share one fake
 * clock and the lists of payments and hand-offs, which outlive a page, so a second `openPage`
 * plays a restart of the app. A test changes `shop` to set the price, WeChat's mood, lost answers
 * or delays, then pays and compares what was charged.
 */
import type { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { sleep } from '@/shared/clock.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { PaymentStatus } from '@/shared/payments/paymentStatus.ts'
import { presentation } from '@/shared/payments/testing/samplePayment.ts'
import type { PaymentAttemptDeps } from '../attempts/PaymentAttemptDeps.ts'
import { createPurchaseRun } from '../checkout/createPurchaseRun.ts'
import type { PurchaseRunOptions } from '../checkout/PurchaseRunOptions.ts'
import type { PurchaseOrder } from '../checkout/payOrder.ts'
import type { PaymentBuildAdapter } from '../context/createAndroidPaymentBuildAdapter.ts'
import { createPaymentHandoff } from '../handoff/createPaymentHandoff.ts'
import { createPaymentSurfaceFallback } from '../handoff/usePaymentSurfaceFallback.ts'
import { createPaymentReadiness } from '../readiness/createPaymentReadiness.ts'
import { passTime } from './passTime.ts'

interface Payment {
  id: string
  /**
   * The idempotency key of the checkout, or the hand-off's id when the payment was made in the
   * mini-program.
   */
  key: string
  amountText: string
  status: PaymentStatus
}

/** What the mini-program was sent. */
interface Handoff {
  id: string
  key: string
  status: string
  /**
   * Absent until `payThere` is called for this hand-off.
   */
  payment?: Payment
}

const context = {
  status: 'ready',
  surface: 'native_shell',
  grantToken: 'grant',
  expiresAt: '2099-01-01T00:00:00Z',
} as const
const appPay = { appid: 'a', partnerid: 'p', prepayid: 'x', noncestr: 'n', timestamp: '1', sign: 's' }

/** One kind of goods, a WeChat with moods, and a server that remembers what it charged. */
export function startShop() {
  const clock = fakeClock()
  // Attempts and hand-offs use the same `localStorage`, so what one page has stored is there for
  // the next one.
  const deps: PaymentAttemptDeps = { storage: localStorage, crypto, clock }
  const payments: Payment[] = []
  const handoffs: Handoff[] = []
  /** The hand-offs with which the mini-program was opened. */
  const visits: string[] = []
  const shop = {
    price: '19.90',
    /** "pays unheard": the money goes, but WeChat never answers. "pays and cancels": it says that none went. */
    wechat: 'pays' as 'pays' | 'pays unheard' | 'pays and cancels' | 'cancels' | 'does nothing',
    /** So many answers get lost on their way, though the server acted. */
    lost: { checkouts: 0, statuses: 0, handoffs: 0 },
    /** How long an answer takes. */
    slow: { checkouts: 0, statuses: 0, handoffs: 0 },
  }

  function addPayment(key: string): Payment {
    // The number of payments so far keeps ids apart: the third one is "01J", 22 zeros and a 2,
    // always 26 characters.
    const id = `01J${String(payments.length).padStart(23, '0')}`
    // The price is copied at this moment. When a test changes `shop.price` later, `charged` still
    // tells which price was paid.
    const payment: Payment = { id, key, amountText: shop.price, status: 'pending' }
    payments.push(payment)
    return payment
  }

  const paymentOf = (id: string) => payments.find(payment => payment.id === id)
  // Callers change the server's state and build the body before they come here. So a lost answer
  // leaves its effect behind, and a slow one tells the state at the time of the request.
  async function answer<Answer>(kind: keyof typeof shop.lost, body: Answer) {
    // This sleeps on the fake clock, so the answer arrives only when the test lets time pass.
    if (shop.slow[kind] > 0) await sleep(shop.slow[kind], clock)
    if (shop.lost[kind] === 0) return body
    // Counts down per kind: with `lost.checkouts` at 2, two checkouts fail with "offline" and the
    // third is answered.
    shop.lost[kind] -= 1
    throw new Error('offline')
  }

  const adapter: PaymentBuildAdapter = {
    buildTarget: 'android_app',
    acquireContext: async () => context,
    freshCheckoutProof: async () => ({ surface: context.surface }),
    launch({ clientLaunch }) {
      const payment = paymentOf(clientLaunch.paymentTransactionId)
      // The server's record changes directly, whatever the app hears afterwards. All three moods
      // that begin with "pays" take the money.
      if (payment && shop.wechat.startsWith('pays')) payment.status = 'succeeded'
      // This promise never settles, so the success can be seen only in the payment's status.
      if (shop.wechat === 'pays unheard') return new Promise(() => {})
      // Even a plain "pays" ends as "outcome_unknown": the launch reports no success, the server's
      // status does. "pays and cancels" gives an explicit cancel although the payment has
      // succeeded.
      const outcome = shop.wechat.endsWith('cancels') ? 'explicit_cancel' : 'outcome_unknown'
      return Promise.resolve({ ...clientLaunch, outcome } as const)
    },
  }

  const miniProgram: Pick<typeof quietCommerceClient, 'createPaymentHandoff' | 'getPaymentHandoffStatus'> = {
    async createPaymentHandoff(_intent, { idempotencyKey: key }) {
      // The same key finds the earlier hand-off, so a retry after a lost answer makes no second
      // one.
      const earlier = handoffs.find(one => one.key === key)
      const handoff = earlier ?? { id: `handoff-${handoffs.length}`, key, status: 'pending' }
      if (!earlier) handoffs.push(handoff)
      const expiresAt = new Date(clock.now() + 30 * 60_000).toISOString()
      // The link is simply the id, so an entry of `visits` can be given to `payThere`.
      return answer('handoffs', { handoffId: handoff.id, expiresAt, urlLink: handoff.id })
    },
    async getPaymentHandoffStatus(id) {
      // An unknown id is answered as "expired". A known one keeps its own status, and its payment
      // is told separately once there is one.
      const { status = 'expired', payment } = handoffs.find(one => one.id === id) ?? {}
      return answer('handoffs', {
        status,
        ...(payment && { payment: { status: payment.status, paymentTransactionId: payment.id } }),
      })
    },
  }

  const server: Pick<PurchaseRunOptions, 'checkout' | 'getStatus' | 'getHandoffStatus'> = {
    checkout({ idempotencyKey }) {
      // A repeated key returns the first payment in its present state and adds none. Launch data
      // comes along only while that payment is pending, so one that is settled can't be launched
      // again.
      const earlier = payments.find(({ key }) => key === idempotencyKey)
      const payment = earlier ?? addPayment(idempotencyKey)
      return answer('checkouts', {
        outcome: earlier ? 'reused' : 'created',
        paymentTransactionId: payment.id,
        status: payment.status,
        amount: { currency: 'CNY', amountMinor: '1990' },
        presentation: { ...presentation, amountText: payment.amountText },
        ...(payment.status === 'pending' && {
          clientLaunch: { launchType: 'wechat_app', paymentTransactionId: payment.id, appPay },
        }),
      })
    },
    getHandoffStatus: miniProgram.getPaymentHandoffStatus,
    // A payment the server doesn't know counts as closed.
    getStatus: id =>
      answer('statuses', { status: paymentOf(id)?.status ?? 'closed', attemptDisposition: 'release' }),
  }

  /** A page of the shop. After a restart of the app there is another one. */
  async function openPage(change: Partial<PurchaseRunOptions> = {}) {
    const readiness = createPaymentReadiness({
      flow: 'test',
      adapter,
      clock,
      reportExplicitCancel(id) {
        const payment = paymentOf(id)
        // Only a pending payment is closed. Under "pays and cancels" it has already succeeded, and
        // the reported cancel must not undo that.
        if (payment?.status === 'pending') payment.status = 'closed'
      },
    })
    const handoff = createPaymentHandoff({
      client: miniProgram,
      openUrl: async url => void visits.push(url),
      storage: localStorage,
      attemptDeps: () => deps,
      clock,
    })
    // `change` is spread last, so a test can replace any of these options.
    const options: PurchaseRunOptions = {
      ...server,
      surfaceFallback: createPaymentSurfaceFallback(handoff.start),
      isEarlierScope: scope => scope.startsWith('credit_pack_purchase:'),
      mayPayBeside: () => false,
      isResumableScope: scope => scope.startsWith('credit_pack_purchase:'),
      attemptDeps: () => deps,
      ...change,
    }
    const run = createPurchaseRun(() => options, clock)
    readiness.start()
    run.start()
    // No time passes, but answers under way get their turn, so the context can arrive before an
    // order reads the generation.
    await passTime(clock, 0)

    // Price, fingerprint and generation are read at the call. An order made before a change of
    // `shop.price` therefore keeps the old fingerprint and amount.
    const order = (part: Partial<PurchaseOrder> = {}): PurchaseOrder => ({
      intent: { intentType: 'credit_pack_purchase', orgSkuId: 'pack' },
      previewFingerprint: `fp-${shop.price}`,
      presentation: { ...presentation, amountText: shop.price },
      context: { paymentContextGrantToken: context.grantToken },
      generation: readiness.current().generation,
      launcher: readiness,
      ...part,
    })
    return {
      run,
      readiness,
      order,
      stage: () => run.usePurchase.getState().stage,
      resumed: () => run.useOpenPayments.getState().resumed,
      /** Orders what can't be paid here. */
      handOff: (orgSkuId = 'pack', isWanted?: () => boolean) =>
        run.handOff({ intentType: 'credit_pack_purchase', orgSkuId }, isWanted),
      /** Presses "pay", and waits for a minute at most. */
      async pay(part?: Partial<PurchaseOrder>) {
        // The promise is kept, not awaited at once: the run may be sleeping on the fake clock,
        // which moves only in `passTime`.
        const end = run.pay(order(part))
        await passTime(clock, 60_000)
        return end
      },
    }
  }

  return {
    shop,
    clock,
    payments,
    handoffs,
    visits,
    /** In the mini-program the user goes to WeChat. */
    payThere(id: string): Payment {
      const handoff = handoffs.find(one => one.id === id)
      if (!handoff) throw new Error(`no hand-off ${id}`)
      // The new payment is pending, and the caller sets its outcome on the returned object. The
      // hand-off's own status stays as it was. A second call adds another payment and links that
      // one instead.
      handoff.payment = addPayment(id)
      return handoff.payment
    },
    openPage,
    // Amounts come in the order in which the payments were made; two entries mean that the buyer
    // was charged twice.
    charged: () =>
      payments.filter(({ status }) => status === 'succeeded').map(({ amountText }) => amountText),
  }
}

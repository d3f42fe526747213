/*
 * Starts a payment's hand-off to the mini-program, stores a record of it, and later asks the
 * server how it ended. `start` creates and remembers the hand-off and opens the link; after a
 * reload `open` puts the stored record back into the state, and `poll` moves the phase on. The
 * state and the storage hold one hand-off between them, so a new one replaces the last. A final
 * answer clears the storage but leaves the record in the state.
 */
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { loadNativeShell } from '@/platform/shell/loadNativeShell.ts'
import { syncStorage } from '@/platform/syncStorage.ts'
import { type Clock, clock as systemClock } from '@/shared/clock.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import {
  handoffStatusKind,
  isHandoffExpired,
  isHandoffRecord,
  type PaymentHandoffRecord,
} from '@/shared/payments/paymentHandoff.ts'
import { createStore } from '@/state/createStore.ts'
import { paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import { markPaymentAttemptHandedOff } from '../attempts/paymentAttempts.ts'
import { startPaymentHandoff } from './startPaymentHandoff.ts'

/**
 * A record under any other key isn't found, so a change here loses the hand-offs that are under
 * way.
 */
const KEY = 'tavik.payment.handoff.v1'

export type HandoffPhase =
  'idle' | 'creating' | 'redirecting' | 'awaiting_return' | 'succeeded' | 'expired' | 'failed'

interface HandoffState {
  phase: HandoffPhase
  /** One at a time; it stays here after its end. */
  handoff: PaymentHandoffRecord | null
}

interface PaymentHandoffDeps {
  onSettled?(paymentTransactionId: string): void
  client?: Pick<typeof quietCommerceClient, 'createPaymentHandoff' | 'getPaymentHandoffStatus'>
  openUrl?(url: string): Promise<void>
  storage?: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> | null
  attemptDeps?: typeof paymentAttemptStorage
  clock?: Clock
}

const openExternalUrl = async (url: string) => (await loadNativeShell()).openExternalUrl(url)

/**
 * Sends a payment on to the WeChat mini-program, and knows where the last one stands. Who sells something learns its
 * end from `createOpenPayments`: the attempt of the payment holds the hand-off, too.
 */
export function createPaymentHandoff({
  onSettled,
  client = quietCommerceClient,
  openUrl = openExternalUrl,
  storage = syncStorage(),
  attemptDeps = paymentAttemptStorage,
  clock = systemClock,
}: PaymentHandoffDeps = {}) {
  const useHandoff = createStore<HandoffState>(() => ({ phase: 'idle', handoff: null }), {
    name: 'paymentHandoff',
  })
  const { getState: current, setState: patch } = useHandoff
  // The record stays in the state after success, so without this set each later poll would ask
  // again and call `onSettled` again.
  const settledIds = new Set<string>()
  let isPolling = false
  let isClosed = false

  function readStored(): PaymentHandoffRecord | null {
    // Failed access, missing storage and a missing record all come down to null here; what parses
    // must still pass the record check.
    const record = parseStoredJson(attempt(() => storage?.getItem(KEY)) ?? null)
    return isHandoffRecord(record) ? record : null
  }
  const forget = () => attempt(() => storage?.removeItem(KEY))

  async function poll() {
    const handoff = current().handoff ?? readStored()
    if (!handoff || isPolling || settledIds.has(handoff.handoffId)) return
    isPolling = true
    // A failed request counts as pending: the record is kept and the next poll can ask again.
    const answer = await client
      .getPaymentHandoffStatus(handoff.handoffId)
      .then(handoffStatusKind, () => ({ kind: 'pending' }) as const)
    isPolling = false
    const { handoff: held } = current()
    // Another hand-off may have begun during the request. The answer is about the old one and
    // mustn't clear the new one's record.
    if (held && held.handoffId !== handoff.handoffId) return
    if (answer.kind === 'pending') {
      patch({ phase: 'awaiting_return' })
      return
    }

    forget()
    // Cancelled goes back to idle, so the user can begin anew; the other final kinds are
    // themselves names of phases.
    patch({ phase: answer.kind === 'cancelled' ? 'idle' : answer.kind })
    if (answer.kind !== 'succeeded') return
    // Marked before the callback, so a poll started from within `onSettled` stops at the check
    // above.
    settledIds.add(handoff.handoffId)
    onSettled?.(answer.paymentTransactionId)
  }

  return {
    useHandoff,
    poll,

    /** Takes up a hand-off from an earlier visit. */
    open() {
      // Undoes an earlier `close`, without which each `start` on this instance would be called
      // off.
      isClosed = false
      const handoff = readStored()
      if (!handoff) return
      // An expired record is removed without asking the server, and the phase is left alone.
      if (isHandoffExpired(handoff, clock.now())) forget()
      else patch({ phase: 'awaiting_return', handoff })
    },

    async start(intent: PaymentIntent, idempotencyKey: string, isWanted = () => true) {
      patch({ phase: 'creating' })
      try {
        const handoff = await startPaymentHandoff(
          {
            async createHandoff(what, key) {
              const created = await client.createPaymentHandoff(what, { idempotencyKey: key })
              // That can take long. WeChat must not open for someone who has left the page, or changed their mind.
              if (isClosed || !isWanted()) throw new Error('payment hand-off called off')
              return created
            },
            remember(record) {
              // Two separate attempts, so that a failed write of the record doesn't keep the
              // payment attempt from being marked.
              attempt(() => storage?.setItem(KEY, JSON.stringify(record)))
              attempt(() => markPaymentAttemptHandedOff(attemptDeps(), idempotencyKey, record))
            },
            redirect: openUrl,
          },
          intent,
          idempotencyKey,
        )
        patch({ phase: 'redirecting', handoff })
      } catch (error) {
        // A hand-off that was called off ends here as well. The phase serves those who watch the
        // store, and the rethrown error tells the caller.
        patch({ phase: 'failed' })
        throw error
      }
    },

    /** The page is closed. */
    close() {
      // Stops no request. It is read once the server has created the hand-off, and makes `start`
      // fail at that point.
      isClosed = true
    },

    reset() {
      forget()
      patch({ phase: 'idle', handoff: null })
    },
  }
}

/** Where storage is forbidden the payment itself still works. */
function attempt<Result>(operate: () => Result): Result | undefined {
  try {
    return operate()
  } catch {
    return undefined
  }
}

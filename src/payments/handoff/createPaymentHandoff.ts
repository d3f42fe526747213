import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { loadNativeShell } from '@/platform/shell/loadNativeShell.ts'
import { syncStorage } from '@/platform/syncStorage.ts'
import { type Clock, clock as systemClock } from '@/shared/clock.ts'
import { isText } from '@/shared/isText.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import {
  handoffStatusKind,
  isHandoffExpired,
  type PaymentHandoffRecord,
} from '@/shared/payments/paymentHandoff.ts'
import { asPlainObject } from '@/shared/values.ts'
import { createStore } from '@/state/createStore.ts'
import { createPaymentPoll } from '../attempts/createPaymentPoll.ts'
import { paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import { removePaymentAttemptOfKey } from '../attempts/paymentAttempts.ts'
import { startPaymentHandoff } from './startPaymentHandoff.ts'

const KEY = 'tavik.payment.handoff.v1'

export type HandoffPhase =
  'idle' | 'creating' | 'redirecting' | 'awaiting_return' | 'succeeded' | 'expired' | 'failed'

interface StoredHandoff extends PaymentHandoffRecord {
  /** Of the attempt that was handed over. */
  idempotencyKey?: string
}

interface HandoffState {
  phase: HandoffPhase
  /** One at a time; it stays here after its end. */
  handoff: StoredHandoff | null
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

/** A payment that goes on in the WeChat mini-program. It outlives the app, which asks later how it ended. */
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
  const settledIds = new Set<string>()
  let isPolling = false
  /** Back from a payment, the user shouldn't have to leave again for the server to be asked again. */
  const nextPoll = createPaymentPoll(() => void poll(), clock)

  const readStored = () => parseHandoffRecord(attempt(() => storage?.getItem(KEY)) ?? null)

  /** Its key is used up: with it, the next purchase of the same thing would be taken for this one. */
  function forget({ idempotencyKey }: StoredHandoff) {
    attempt(() => storage?.removeItem(KEY))
    if (idempotencyKey) attempt(() => removePaymentAttemptOfKey(attemptDeps(), idempotencyKey))
  }

  async function poll() {
    const handoff = current().handoff ?? readStored()
    if (!handoff || isPolling || settledIds.has(handoff.handoffId)) return
    isPolling = true
    const answer = await client
      .getPaymentHandoffStatus(handoff.handoffId)
      .then(handoffStatusKind, () => ({ kind: 'pending' }) as const)
    isPolling = false
    const { handoff: held } = current()
    if (held && held.handoffId !== handoff.handoffId) return
    if (answer.kind === 'pending') {
      patch({ phase: 'awaiting_return' })
      nextPoll.schedule(handoff.handoffId)
      return
    }

    forget(handoff)
    patch({ phase: answer.kind === 'cancelled' ? 'idle' : answer.kind })
    if (answer.kind !== 'succeeded') return
    settledIds.add(handoff.handoffId)
    onSettled?.(answer.paymentTransactionId)
  }

  return {
    useHandoff,
    poll,

    /** Takes up a hand-off from an earlier visit. */
    open() {
      const handoff = readStored()
      if (!handoff) return
      if (isHandoffExpired(handoff, clock.now())) forget(handoff)
      else patch({ phase: 'awaiting_return', handoff })
    },

    async start(intent: PaymentIntent, idempotencyKey: string) {
      patch({ phase: 'creating' })
      try {
        const handoff = await startPaymentHandoff(
          {
            createHandoff: (what, key) => client.createPaymentHandoff(what, { idempotencyKey: key }),
            remember(record) {
              attempt(() => storage?.setItem(KEY, JSON.stringify({ ...record, idempotencyKey })))
            },
            redirect: openUrl,
          },
          intent,
          idempotencyKey,
        )
        patch({ phase: 'redirecting', handoff: { ...handoff, idempotencyKey } })
      } catch (error) {
        patch({ phase: 'failed' })
        throw error
      }
    },

    /** The page is closed. */
    close: nextPoll.stop,

    reset() {
      nextPoll.stop()
      attempt(() => storage?.removeItem(KEY))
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

function parseHandoffRecord(text: string | null): StoredHandoff | null {
  const { handoffId, expiresAt, idempotencyKey } = asPlainObject(parseStoredJson(text)) ?? {}
  if (!isText(handoffId) || !isText(expiresAt)) return null
  return { handoffId, expiresAt, ...(isText(idempotencyKey) && { idempotencyKey }) }
}

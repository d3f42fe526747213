import { type Clock, clock as systemClock } from '@/shared/clock.ts'
import { isNotFound } from '@/shared/HttpError.ts'
import { asPlainObject } from '@/shared/values.ts'

const FIRST_RETRY_DELAYS_MS = [1000, 2000, 5000, 10_000]
const LATER_RETRY_DELAY_MS = 30_000

interface OutboxDeps {
  /** Survives the app's end. None of its operations throws. */
  store: {
    record(paymentTransactionId: string): unknown
    list(): string[]
    acknowledge(paymentTransactionId: string): unknown
  }
  report(paymentTransactionId: string): Promise<unknown>
  /** The server has forgotten the payment, so there is nothing left to report. */
  onTransactionGone(error: unknown): void
  clock?: Clock
}

/** Tells the server which payments the user cancelled, until it has understood each of them. */
export function createExplicitCancelOutbox({
  store,
  report,
  onTransactionGone,
  clock = systemClock,
}: OutboxDeps) {
  /** What the store wouldn't take; lost when the app closes. */
  const unstored = new Set<string>()
  let isRunning = false
  let hasSignedOut = false
  let retries = 0
  let cancelRetry: (() => void) | null = null
  let drainInFlight: Promise<void> | null = null
  /** The report that is on its way. */
  let delivery: { id: string; done: Promise<void> } | null = null

  const pendingIds = () => new Set([...store.list(), ...unstored])

  async function deliver(id: string) {
    const isDelivered = await report(id).then(isCancelReceiptAcknowledged, error => {
      if (!isNotFound(error)) return false
      onTransactionGone(error)
      return true
    })
    if (!isDelivered) return
    store.acknowledge(id)
    unstored.delete(id)
  }

  async function drain() {
    for (const id of pendingIds()) {
      if (!isRunning || !pendingIds().has(id)) continue
      delivery = { id, done: deliver(id) }
      await delivery.done
    }
    delivery = null
    if (pendingIds().size > 0) scheduleRetry()
    else retries = 0
  }

  function scheduleRetry() {
    if (!isRunning || cancelRetry) return
    const delay = FIRST_RETRY_DELAYS_MS[retries] ?? LATER_RETRY_DELAY_MS
    retries += 1
    cancelRetry = clock.after(delay, () => {
      cancelRetry = null
      void flush()
    })
  }

  /** Only one drain runs at a time; whoever asks meanwhile waits for it. */
  async function flush() {
    if (!isRunning) return
    drainInFlight ??= drain().finally(() => {
      drainInFlight = null
    })
    await drainInFlight
  }

  return {
    flush,

    /** True when the server has understood. Before the start the cancel is only kept. */
    async enqueue(id: string): Promise<boolean> {
      // In this tick: the app may be closed, or the payment forgotten, right after.
      store.record(id)
      // A cancel from before the sign-out mustn't be reported by the next person.
      if (!hasSignedOut && !store.list().includes(id)) unstored.add(id)
      if (!isRunning) return false

      const isLate = drainInFlight !== null
      await flush()
      if (isLate && pendingIds().has(id)) await flush()
      return !pendingIds().has(id)
    },

    /** The payment goes on after all: a report that arrives late would close it. Waits for one that is on its way. */
    async withdraw(id: string) {
      store.acknowledge(id)
      unstored.delete(id)
      if (delivery?.id === id) await delivery.done
    },

    start() {
      isRunning = true
      hasSignedOut = false
      void flush()
    },

    stop() {
      isRunning = false
      hasSignedOut = true
      retries = 0
      unstored.clear()
      cancelRetry?.()
      cancelRetry = null
    },
  }
}

function isCancelReceiptAcknowledged(answer: unknown): boolean {
  return asPlainObject(answer)?.cancelReceiptAcknowledged === true
}

/*
 * Records calls and telemetry in two lists in memory, each entry stamped with the shared clock.
 * Each list holds 5000 entries at most and drops its oldest first. Nothing outlives the process.
 */
import { clock } from '@/shared/clock.ts'

interface RecordedCall {
  at: number
  method: string
  path: string
  query: Record<string, string>
  phone: string | null
  body?: unknown
  status: number
}

export type TelemetryKind = 'client-error' | 'scenario-event' | 'payment-event'

const KEPT_ENTRIES = 5000

export type CallLog = ReturnType<typeof createCallLog>

/** What the client sent, for tests to look at. */
export function createCallLog() {
  let calls: RecordedCall[] = []
  let telemetry: { at: number; kind: TelemetryKind; event: unknown }[] = []

  return {
    addCall(call: Omit<RecordedCall, 'at'>) {
      calls.push({ at: clock.now(), ...call })
      // One entry comes in at a time, so removing one is enough: the 5001st pushes out the first.
      if (calls.length > KEPT_ENTRIES) calls.shift()
    },
    addTelemetry(kind: TelemetryKind, event: unknown) {
      telemetry.push({ at: clock.now(), kind, event })
      if (telemetry.length > KEPT_ENTRIES) telemetry.shift()
    },
    /** Telemetry comes without a name, so everyone's is there. */
    read: (phone?: string) => ({
      calls: phone ? calls.filter(call => call.phone === phone) : calls,
      telemetry,
    }),
    forget(phone: string) {
      // Makes a new array, so a list that read gave out earlier without a phone keeps the old
      // entries. Telemetry has no phone to go by and stays until clear.
      calls = calls.filter(call => call.phone !== phone)
    },
    clear() {
      calls = []
      telemetry = []
    },
  }
}

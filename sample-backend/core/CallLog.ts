import { clock } from '@/shared/clock.ts'

export interface RecordedCall {
  at: number
  method: string
  path: string
  query: Record<string, string>
  phone: string | null
  body?: unknown
  status: number
}

export type TelemetryKind = 'client-error' | 'scenario-event' | 'payment-event'

const KEPT_CALLS = 5000

export type CallLog = ReturnType<typeof createCallLog>

/** What the client sent, for tests to look at. */
export function createCallLog() {
  const calls: RecordedCall[] = []
  const telemetry: { at: number; kind: TelemetryKind; event: unknown }[] = []

  return {
    addCall(call: Omit<RecordedCall, 'at'>) {
      calls.push({ at: clock.now(), ...call })
      if (calls.length > KEPT_CALLS) calls.shift()
    },
    addTelemetry(kind: TelemetryKind, event: unknown) {
      telemetry.push({ at: clock.now(), kind, event })
    },
    read: (phone?: string) => ({
      calls: phone ? calls.filter(call => call.phone === phone) : calls,
      telemetry,
    }),
    clear() {
      calls.length = 0
      telemetry.length = 0
    },
  }
}

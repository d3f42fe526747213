import { Hono } from 'hono'
import type { BackendEnv } from '../core/BackendEnv.ts'
import type { TelemetryKind } from '../core/CallLog.ts'

const KINDS: readonly TelemetryKind[] = ['client-error', 'scenario-event', 'payment-event']

/** A beacon may come without a JSON content type, so the text is read as it is. */
export const telemetryRoutes = new Hono<BackendEnv>()
for (const kind of KINDS) {
  telemetryRoutes.post(`/${kind}`, async c => {
    const text = await c.req.text()
    c.get('world').log.addTelemetry(kind, parsed(text))
    return c.body(null, 204)
  })
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

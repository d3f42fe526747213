import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { Context } from 'hono'
import { createMiddleware } from 'hono/factory'
import { sleep } from '@/shared/clock.ts'
import type { BackendEnv } from './BackendEnv.ts'
import { refusal } from './refusal.ts'
import { bearerToken } from './signedIn.ts'

/** Records every call, and first meets it with the trouble that a test has switched on. */
export const watchCalls = createMiddleware<BackendEnv>(async (c, next) => {
  const world = c.get('world')
  const body = await jsonBody(c)
  const phone = world.sessions.phoneOfAccess(bearerToken(c.req.header('authorization'))) ?? phoneIn(body)
  const path = c.req.path.replace(/^\/api/, '')
  const switches = world.switchesOf(phone)
  const trouble = (name: 'slow' | 'drop' | 'fail' | 'loseAnswer') => switches.take(name, path, c.req.method)
  const record = (status: number) =>
    world.log.addCall({ method: c.req.method, path, query: c.req.query(), phone, body, status })

  const slow = trouble('slow')
  if (slow) await sleep(slow.ms ?? 1000)
  if (trouble('drop')) {
    record(0)
    return breakLine(c)
  }
  const fail = trouble('fail')
  if (fail) {
    const status = fail.status ?? 500
    record(status)
    throw refusal(status, fail.code ?? 'SAMPLE_FAILURE', '服务暂时不可用，请稍后再试')
  }

  await next()
  record(c.res.status)
  if (trouble('loseAnswer')) c.res = await breakLine(c)
})

/**
 * Ends the connection within the answer, and after the whole request. Else Chromium would send the request again by
 * itself, and the app would hear of no failure.
 */
async function breakLine({ env: { outgoing }, req, res }: Context<BackendEnv>) {
  await req.arrayBuffer()
  // Other answers, such as 204, may have no body.
  outgoing.writeHead(200, Object.fromEntries(res.headers))
  await new Promise(resolve => outgoing.write('{', resolve))
  outgoing.destroy()
  return RESPONSE_ALREADY_SENT
}

/** Pictures travel in some bodies: thousands of them would fill the memory. */
const LONGEST_KEPT_BODY = 20_000

async function jsonBody(c: Context): Promise<unknown> {
  if (!c.req.header('content-type')?.includes('json')) return undefined
  const { length } = await c.req.text()
  return length > LONGEST_KEPT_BODY ? { length } : c.req.json().catch(() => undefined)
}

function phoneIn(body: unknown) {
  const phone = body && typeof body === 'object' && 'phone' in body ? body.phone : null
  return typeof phone === 'string' ? phone : null
}

import { Hono } from 'hono'
import { textOf } from '@/shared/looseFields.ts'
import { isOneOf } from '@/shared/values.ts'
import { isSeedName } from '../core/Account.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { SWITCH_NAMES, type Switch } from '../core/Switches.ts'
import { bearerToken } from '../core/signedIn.ts'

/**
 * For browser tests: `phone` (or a signed-in call) names the account, so that tests can run side by side.
 * Without one, a reset empties the whole backend and a switch acts for everyone.
 */
export const testRoutes = new Hono<BackendEnv>()
  .post('/reset', async c => {
    const world = c.get('world')
    const { phone, seed } = await readBody(c)
    if (phone) world.reset(textOf(phone), isSeedName(seed) ? seed : undefined)
    else world.resetAll()
    return c.json({ ok: true })
  })
  .post('/switch', async c => {
    const world = c.get('world')
    const { phone: named, ...body } = await readBody(c)
    const phone = textOf(named) || world.sessions.phoneOfAccess(bearerToken(c.req.header('authorization')))
    const { name } = body
    if (!isOneOf(SWITCH_NAMES, name)) throw refusal(400, 'UNKNOWN_SWITCH', `There is no switch "${name}"`)
    if (name === 'tokenExpired' && phone) world.sessions.expireAccess(phone)
    else world.switchesOf(phone).set({ ...(body as Partial<Switch>), name })
    return c.json({ ok: true })
  })
  .get('/calls', c => c.json(c.get('world').log.read(c.req.query('phone'))))

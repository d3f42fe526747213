/*
 * Turns a bearer token into the account that later handlers read from the context, or refuses with
 * 401.
 */
import { createMiddleware } from 'hono/factory'
import type { BackendEnv } from './BackendEnv.ts'
import { refusal } from './refusal.ts'

/**
 * A missing or differently shaped header gives an empty string instead of undefined.
 */
export const bearerToken = (header: string | undefined) => header?.match(/^Bearer (.+)$/)?.[1] ?? ''

export const requireSignIn = createMiddleware<BackendEnv>(async (c, next) => {
  const world = c.get('world')
  const phone = world.sessions.phoneOfAccess(bearerToken(c.req.header('authorization')))
  if (!phone) throw refusal(401, 'UNAUTHORIZED', '登录状态已失效，请重新登录')
  c.set('account', world.open(phone))
  await next()
})

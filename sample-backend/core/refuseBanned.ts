/*
 * Refuses with 403 while `banned` acts on the account that `requireSignIn` put in the context.
 */
import type { Context } from 'hono'
import type { BackendEnv } from './BackendEnv.ts'
import { refusal } from './refusal.ts'

export function refuseBanned(c: Context<BackendEnv>) {
  if (c.get('account').switches.isOn('banned'))
    throw refusal(403, 'ACCOUNT_BANNED', 'ACCOUNT_BANNED：账号因发布违规内容已被暂停使用，如有疑问请联系客服')
}

/*
 * Serves the rituals kept in the account's `chat.rituals`: a client asks for the active one of a
 * conversation, answers its steps one by one, or aborts it. Advance and abort look a run up by its
 * own id, and the conversation in the path matters just to `activeRitual`.
 */
import { type Context, Hono } from 'hono'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { type Ritual, ritualSnapshot } from '../rituals/Ritual.ts'
import { answerStep, moveOn } from '../rituals/ritualPlans.ts'

export const ritualRoutes = new Hono<BackendEnv>()
  .get('/conversations/:conversation/active-ritual', c => {
    // The photo ritual can't be taken up again after a reload.
    const ritual = activeRitual(c)
    const isBack = ritual && ritual.reportType !== 'guanxiang'
    // The birth on record may have changed since the step was asked.
    if (ritual && ritualSnapshot(ritual).cursor === 'confirm_birth') moveOn(c.get('account'), ritual)
    // The snapshot is taken after `moveOn`, so the reply shows the ritual as that call left it.
    return c.json<Answer<'getActiveRitual'>>({ activeRitual: isBack ? ritualSnapshot(ritual) : null })
  })
  .post('/conversations/:conversation/ritual/:ritual/advance', async c => {
    const account = c.get('account')
    const ritual = account.chat.rituals.get(c.req.param('ritual'))
    // An unknown id has no status and so gets the same 410 as a finished run. The switch is taken
    // last, when the ritual is known to be active.
    if (ritual?.status !== 'active' || account.switches.take('ritualGone', '')) throw ritualGone(c)
    answerStep(account, ritual, await readBody(c))
    return c.json<Answer<'advanceRitual'>>({ ritual: ritualSnapshot(ritual) })
  })
  .post('/conversations/:conversation/ritual/:ritual/abort', c => {
    const ritual = c.get('account').chat.rituals.get(c.req.param('ritual'))
    if (!ritual) throw refusal(404, 'RITUAL_RUN_NOT_FOUND', '这一程已经不在了')
    // A ritual that is no longer active keeps its status, so aborting twice is harmless.
    if (ritual.status === 'active') ritual.status = 'aborted'
    return c.json<Answer<'abortRitual'>>({ ritual: ritualSnapshot(ritual) })
  })

function activeRitual(c: Context<BackendEnv>): Ritual | undefined {
  return [...c.get('account').chat.rituals.values()].find(
    one => one.conversationId === c.req.param('conversation') && one.status === 'active',
  )
}

function ritualGone(c: Context<BackendEnv>) {
  const other = activeRitual(c)
  const isOther = other && other.runId !== c.req.param('ritual')
  return refusal(
    410,
    'RITUAL_RUN_NOT_ACTIVE',
    '这一程已经结束',
    isOther ? { activeRun: ritualSnapshot(other) } : {},
  )
}

/*
 * Starts a run for a user's message and streams its events, or streams a run that the account
 * still holds. Both routes end in `sendRun`, which follows the run until it is over and closes
 * with [DONE]. Only the live route passes on a trouble, which spoils the stream but not the run.
 */
import { type Context, Hono } from 'hono'
import { streamSSE } from 'hono/streaming'
import { clock } from '@/shared/clock.ts'
import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { refuseBanned } from '../core/refuseBanned.ts'
import type { Run } from '../runs/Run.ts'
import { scriptFor, wishedScript } from '../runs/scripts.ts'
import { startRun } from '../runs/startRun.ts'

const PING_MS = 15_000

export const completionRoutes = new Hono<BackendEnv>().post('/:workspace/chat/completions', async c => {
  refuseBanned(c)
  const account = c.get('account')
  const body = await readBody(c)
  const conversationId = requiredText(body, 'conversationId')
  if (!account.chat.conversations.some(one => one.id === conversationId))
    throw refusal(404, 'CHAT_CONVERSATION_NOT_FOUND', '这段会话不在了')

  const turn = {
    account,
    text: textOf(body.text),
    mid: textOf(body.mid),
    metadata: asPlainObject(body.metadata) ?? {},
    isDebug: body.debug === true,
  }
  // The script needs the run it writes to, and that exists only inside this callback, so the turn
  // is completed here. `scriptFor` chooses by the whole turn and the chosen script then gets the
  // same one.
  const run = startRun(account, { conversationId, mid: turn.mid }, own => {
    const whole = { ...turn, run: own }
    return scriptFor(whole)(whole)
  })
  return sendRun(c, run, wishedScript(turn))
})

export const replayRoutes = new Hono<BackendEnv>().get('/chat/runs/:run/stream', c => {
  const run = c.get('account').chat.runs.get(c.req.param('run'))
  if (!run) throw refusal(404, 'CHAT_RUN_NOT_FOUND', '这一轮回复不在了')
  return sendRun(c, run)
})

/** Troubles of the line touch the live stream only: a replay then brings the whole run. */
function sendRun(c: Context<BackendEnv>, run: Run, trouble?: string) {
  return streamSSE(c, async stream => {
    const stopPings = clock.every(PING_MS, () => {
      if (trouble !== 'silent') void stream.write(': ping\n\n')
    })
    stream.onAbort(stopPings)
    if (trouble === 'silent') {
      // Returning at once would close the stream. Waiting for the client to leave keeps the line
      // open with neither events nor pings.
      await new Promise<void>(resolve => stream.onAbort(resolve))
      return
    }
    for await (const { event, data } of run.follow()) {
      if (stream.aborted) break
      // The stream ends just before the acknowledgement is written and without [DONE], so the
      // client has to notice the break and can ask for the run again.
      if (trouble === 'cut' && event === 'commit_ack') {
        stopPings()
        return
      }
      await stream.writeSSE({ event, data: JSON.stringify(data) })
    }
    stopPings()
    if (!stream.aborted) await stream.writeSSE({ data: '[DONE]' })
  })
}

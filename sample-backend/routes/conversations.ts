/*
 * Lists, renames and deletes an account's conversations and tells which runs are still going on in
 * them. Routes that change a conversation find it through `conversationOf`, which refuses an
 * unknown id with a 404. The two run routes share `openRuns`, which goes by the id in the path and
 * doesn't check that the conversation exists.
 */
import { type Context, Hono } from 'hono'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { lastTimeOf } from '../runs/ChatState.ts'
import { type Conversation, plainTextOf } from '../runs/StoredMessage.ts'

export const CONVERSATION_LIMIT = 30
const TITLE_LENGTH = 20

type Call = Context<BackendEnv>

export const agentRoutes = new Hono<BackendEnv>()
  .post('/agents/laoshi-avatar', c => {
    const { workspaceId, agentInstanceId, agentActorId } = c.get('account').chat
    return c.json<Answer<'resolveMyLaoshiAvatar'>>({
      spaceId: workspaceId,
      id: agentInstanceId,
      actorId: agentActorId,
    })
  })
  .get('/chat/avatar-title', c => c.json<Answer<'getChatAvatarTitle'>>({ avatarTitle: '岑老师' }))

export const conversationRoutes = new Hono<BackendEnv>()
  .get('/agents/by-instance/:agent/conversations', c => {
    const { chat } = c.get('account')
    // A missing limit, text such as 'abc' (NaN) and 0 are all falsy and give the default of 30.
    const limit = Number(c.req.query('limit')) || CONVERSATION_LIMIT
    // `toSorted` works on a copy, so the account's own order of conversations stays as it is.
    const latestFirst = chat.conversations.toSorted((a, b) => (lastTimeOf(a) < lastTimeOf(b) ? 1 : -1))
    return c.json<Answer<'listAgentConversations'>>({
      data: latestFirst.slice(0, limit).map(one => conversationRow(c, one)),
    })
  })
  .get('/agents/:agent/conversation', c => {
    const { chat } = c.get('account')
    const conversation = chat.conversations.find(one => one.isAgentDefault)
    if (!conversation) throw unknownConversation()
    return c.json<Answer<'getOrCreateAgentConversation'>>({
      conversation: { id: conversation.id },
      members: [{ actorType: 'agent', actorId: chat.agentActorId }],
    })
  })
  .patch('/conversations/:conversation', async c => {
    const title = requiredText(await readBody(c), 'title')
    // The limit counts whole characters, not string units: of 25 characters that take two units
    // each, 20 are kept, which makes a string of length 40.
    conversationOf(c).title = firstCharacters(title, TITLE_LENGTH)
    return c.body(null, 204)
  })
  .delete('/conversations/:conversation', c => {
    const { chat } = c.get('account')
    const gone = conversationOf(c)
    // `conversationOf` has already thrown for an unknown id, so deleting the same conversation
    // twice gives a 404 the second time.
    chat.conversations = chat.conversations.filter(one => one !== gone)
    return c.body(null, 204)
  })
  .get('/conversations/:conversation/active-run', c => {
    // Report runs are skipped here, so a report being written doesn't pass for a reply; they do
    // appear among the inflight turns.
    const run = openRuns(c).find(one => !one.isReportRun)
    return c.json<{ activeRun: Answer<'getActiveRun'> }>({
      activeRun: run ? { runId: run.id, pendingInteractives: run.pendingInteractives } : null,
    })
  })
  .get('/conversations/:conversation/inflight-turns', c => {
    const rituals = [...c.get('account').chat.rituals.values()]
    // Report runs are included and marked. A run counts as a landing run if a ritual of the
    // account names it. `mid` and `pairedLandingRunId` are left out altogether when the run has
    // none, as spreading a falsy value adds no field.
    const inflightTurns = openRuns(c).map(run => ({
      runId: run.id,
      ...(run.mid && { mid: run.mid }),
      isReportRun: run.isReportRun === true,
      isLandingRun: rituals.some(ritual => ritual.landingRunId === run.id),
      ...(run.pairedLandingRunId && { pairedLandingRunId: run.pairedLandingRunId }),
    }))
    return c.json<{ inflightTurns: Answer<'getInflightTurns'> }>({ inflightTurns })
  })

const unknownConversation = () => refusal(404, 'CHAT_CONVERSATION_NOT_FOUND', '这段会话不在了')

export function conversationOf(c: Call): Conversation {
  const found = c.get('account').chat.conversations.find(one => one.id === c.req.param('conversation'))
  if (!found) throw unknownConversation()
  return found
}

/** Rare characters take two places in a string, and stay whole. */
export const firstCharacters = (text: string, count: number) => [...text].slice(0, count).join('')

/**
 * Gives the unfinished runs in the order they were put into the map, so the active-run route picks
 * the earliest entry.
 */
const openRuns = (c: Call) =>
  [...c.get('account').chat.runs.values()].filter(
    run => run.conversationId === c.req.param('conversation') && !run.isOver(),
  )

/**
 * A conversation awaiting a reply counts as active even if no run is open yet, and an open report
 * run counts too, unlike in the active-run route.
 */
function conversationRow(c: Call, one: Conversation) {
  const { chat } = c.get('account')
  // Undefined for a conversation without messages, whose row then carries neither `lastMessage`
  // nor `lastMessageAt`.
  const last = one.messages.at(-1)
  return {
    id: one.id,
    agentInstanceId: chat.agentInstanceId,
    title: one.title,
    isAgentDefault: one.isAgentDefault,
    ...(last && { lastMessage: plainTextOf(last), lastMessageAt: last.createdAt }),
    hasActiveRun:
      one.isAwaitingReply === true ||
      [...chat.runs.values()].some(run => run.conversationId === one.id && !run.isOver()),
    archived: false,
    unreadCount: one.unreadCount,
  }
}

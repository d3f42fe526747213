/*
 * Serves the chat of an account: conversations, messages, attachments, open runs and the master's
 * questions. All of it lives in `account.chat`, and handlers change those objects in place.
 * Posting a message just stores it; here a run starts when the messages of a conversation marked
 * `isAwaitingReply` are read. Clients then find the open runs through `active-run` and
 * `inflight-turns`, and answer a question through `interactiveRoutes`.
 */
import { type Context, Hono } from 'hono'
import { newClientId } from '@/shared/clientId.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl } from '../core/ownUrl.ts'
import { type Body, readBody, requiredText, textOf } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { refuseBanned } from '../core/refuseBanned.ts'
import { nowTime } from '../core/sampleTime.ts'
import { mainAnswer } from '../runs/answers.ts'
import { lastTimeOf } from '../runs/ChatState.ts'
import { type ContentBlock, type Conversation, newMessage, plainTextOf } from '../runs/StoredMessage.ts'
import { startRun } from '../runs/startRun.ts'
import { TOPICS } from '../samples/topics.ts'

const CONVERSATION_LIMIT = 30
const TITLE_LENGTH = 12

type Call = Context<BackendEnv>

export const agentRoutes = new Hono<BackendEnv>()
  .post('/agents/laoshi-avatar', c => {
    const { workspaceId, agentInstanceId, agentActorId } = c.get('account').chat
    return c.json({ spaceId: workspaceId, id: agentInstanceId, actorId: agentActorId })
  })
  .get('/chat/avatar-title', c => c.json({ avatarTitle: '岑老师' }))

export const workspaceRoutes = new Hono<BackendEnv>()
  .get('/agents/by-instance/:agent/conversations', c => {
    const { chat } = c.get('account')
    // A missing, zero or non-numeric limit falls back to 30.
    const limit = Number(c.req.query('limit')) || CONVERSATION_LIMIT
    // Times are compared as strings. A conversation without messages has '' and so sorts last. The
    // sorted copy leaves the stored order alone.
    const latestFirst = chat.conversations.toSorted((a, b) => (lastTimeOf(a) < lastTimeOf(b) ? 1 : -1))
    return c.json({ data: latestFirst.slice(0, limit).map(one => conversationRow(c, one)) })
  })
  .get('/agents/:agent/conversation', c => {
    const { chat } = c.get('account')
    const conversation = chat.conversations.find(one => one.isAgentDefault)
    return c.json({
      conversation: { id: conversation?.id },
      members: [{ actorType: 'agent', actorId: chat.agentActorId }],
    })
  })
  .patch('/conversations/:conversation', async c => {
    // The body is checked before the title is set, so a refused one leaves the old title.
    conversationOf(c).title = requiredText(await readBody(c), 'title').slice(0, 20)
    return c.body(null, 204)
  })
  .delete('/conversations/:conversation', c => {
    const { chat } = c.get('account')
    const gone = conversationOf(c)
    chat.conversations = chat.conversations.filter(one => one !== gone)
    return c.body(null, 204)
  })
  .get('/conversations/:conversation/messages', c => {
    const { page = '1', limit = '50', sort } = c.req.query()
    const conversation = conversationOf(c)
    // The reply starts with this read, since the conversation was stored with its question still
    // open.
    if (conversation.isAwaitingReply) answerLastQuestion(c, conversation)
    const { messages } = conversation
    const ordered = sort === 'desc' ? messages.toReversed() : messages
    const [at, size] = [Number(page), Number(limit)]
    // Pages count from 1: page 2 with a limit of 50 takes the indexes 50 to 99. The order is
    // turned before slicing, so with `desc` page 1 holds the newest messages.
    return c.json({
      data: ordered.slice((at - 1) * size, at * size),
      page: at,
      limit: size,
      total: messages.length,
    })
  })
  .post('/conversations/:conversation/messages', async c => {
    refuseBanned(c)
    const message = userMessage(c, await readBody(c))
    conversationOf(c).messages.push(message)
    return c.json(message)
  })
  .post('/draft-messages', async c => {
    refuseBanned(c)
    const { chat, switches } = c.get('account')
    // The quota is checked before the message is read, so a full account gets the 409 even for an
    // empty message.
    const isFull = chat.conversations.length >= CONVERSATION_LIMIT || switches.isOn('conversationLimit')
    if (isFull) throw refusal(409, 'CHAT_CONVERSATION_QUOTA_EXCEEDED', '已达会话数量上限')
    const message = userMessage(c, await readBody(c))
    // A draft becomes a conversation with its first message, whose opening 12 characters make the
    // title. A message without text, such as a lone picture, may leave that empty and gets the
    // fallback.
    const conversation: Conversation = {
      id: `conv-${newClientId()}`,
      title: plainTextOf(message).slice(0, TITLE_LENGTH) || '新的会话',
      isAgentDefault: false,
      messages: [message],
      unreadCount: 0,
    }
    // Put in front, because `ChatState` keeps the latest first.
    chat.conversations.unshift(conversation)
    return c.json({ ...message, conversationId: conversation.id })
  })
  .get('/conversations/:conversation/active-run', c => {
    // Report runs are left out here, but `inflight-turns` lists them with a flag.
    const run = openRuns(c).find(one => !one.isReportRun)
    return c.json({ activeRun: run ? { runId: run.id, pendingInteractives: run.pendingInteractives } : null })
  })
  .get('/conversations/:conversation/inflight-turns', c => {
    const rituals = [...c.get('account').chat.rituals.values()]
    // A landing run is recognised from the ritual's side, by its `landingRunId`; the optional ids
    // are left out of the reply when unset.
    const inflightTurns = openRuns(c).map(run => ({
      runId: run.id,
      ...(run.mid && { mid: run.mid }),
      isReportRun: run.isReportRun === true,
      isLandingRun: rituals.some(ritual => ritual.landingRunId === run.id),
      ...(run.pairedLandingRunId && { pairedLandingRunId: run.pairedLandingRunId }),
    }))
    return c.json({ inflightTurns })
  })
  .post('/conversations/:conversation/attachments', receiveAttachment)
  .post('/draft-attachments', receiveAttachment)
  .get('/chat/attachments/:file/url', c => c.json({ downloadUrl: fileUrl(c, c.req.param('file')) }))
  .post('/conversations/:conversation/onboarding-guide/messages', async c => {
    const { chat } = c.get('account')
    const { messages } = await readBody(c)
    // Anything but a list counts as no lines, so nothing is stored and the reply says 0.
    const lines = (Array.isArray(messages) ? messages : []) as Record<string, string>[]
    // Every role other than `user` is stored as said by the master. A line keeps its own
    // `emittedAt` if it has one.
    const stored = lines.map(({ role, text, emittedAt }) =>
      newMessage({
        senderId: role === 'user' ? c.get('account').userId : chat.agentActorId,
        content: [{ type: 'text', text: text ?? '' }],
        createdAt: emittedAt ?? nowTime(),
      }),
    )
    conversationOf(c).messages.push(...stored)
    return c.json({ stored: stored.length })
  })
  .post('/chat/feedback', async c => {
    const { conversationId, messageId, score } = await readBody(c)
    const conversation = c.get('account').chat.conversations.find(one => one.id === conversationId)
    const message = conversation?.messages.find(one => one.id === messageId)
    // Feedback on an unknown message is passed over, and a new score replaces the earlier one.
    if (message) message.metadata.feedback = { resonanceScore: score }
    return c.json({ stored: true })
  })
  .post('/chat/topic-recommendations', c => c.json({ status: 'ready', questions: TOPICS }))
  .post('/chat/topic-recommendations/select', c => c.json({ ok: true }))

export const interactiveRoutes = new Hono<BackendEnv>().post(
  '/:workspace/interactive/by-tool-use/:toolUse/resolve',
  async c => {
    const { questions } = c.get('account').chat
    const question = questions.get(c.req.param('toolUse'))
    if (!question) throw refusal(404, 'INTERACTIVE_EXPIRED', '这一问已经过了时候')
    // The question is removed before it is answered, so a second call for the same tool use gets
    // the 404 and can't answer twice.
    questions.delete(c.req.param('toolUse'))
    question.answer(true)
    return c.json({ ok: true })
  },
)

/**
 * Searches just the caller's own account, so an id from another account gives the same 404 as an
 * unknown one.
 */
function conversationOf(c: Call): Conversation {
  const found = c.get('account').chat.conversations.find(one => one.id === c.req.param('conversation'))
  if (!found) throw refusal(404, 'CHAT_CONVERSATION_NOT_FOUND', '这段会话不在了')
  return found
}

function answerLastQuestion(c: Call, conversation: Conversation) {
  const account = c.get('account')
  const question = conversation.messages.at(-1)
  // Cleared before the run starts, so that reading the messages again doesn't start a second one.
  conversation.isAwaitingReply = false
  if (!question) return
  const turn = { account, mid: question.id, text: plainTextOf(question), metadata: {}, isDebug: false }
  // The run and the turn both carry the question's id as `mid`, which ties the answer to the
  // message it belongs to.
  startRun(account, { conversationId: conversation.id, mid: question.id }, run =>
    mainAnswer({ ...turn, run }),
  )
}

const openRuns = (c: Call) =>
  [...c.get('account').chat.runs.values()].filter(
    run => run.conversationId === c.req.param('conversation') && !run.isOver(),
  )

/**
 * A conversation awaiting its reply counts as active although its run starts later, when the
 * messages are read. An empty one has no `lastMessage` fields at all.
 */
function conversationRow(c: Call, one: Conversation) {
  const { chat } = c.get('account')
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

/**
 * Content that isn't a list is treated as empty and refused. The blocks themselves are stored as
 * they came.
 */
function userMessage(c: Call, body: Body) {
  const content = Array.isArray(body.content) ? (body.content as ContentBlock[]) : []
  if (content.length === 0) throw refusal(400, 'INVALID_BODY', '消息是空的')
  return newMessage({ senderId: c.get('account').userId, content, metadata: (body.metadata ?? {}) as Body })
}

async function receiveAttachment(c: Call) {
  const { file } = await c.req.parseBody()
  // A plain text field named `file` arrives as a string and is refused like a missing one.
  if (!(file instanceof File)) throw refusal(400, 'INVALID_BODY', '没有收到文件')
  const stored = c.get('account').files.add(new Uint8Array(await file.arrayBuffer()), file.type)
  return c.json({ fileId: stored.id, name: textOf(file.name), size: file.size, mimeType: file.type })
}

/*
 * Stores and returns chat messages. A first message sent as a draft creates its conversation,
 * later ones are added to an existing conversation, and lines from the onboarding guide are merged
 * in by time. Posting a message starts no answer here. Reading does, when the conversation is
 * marked as awaiting a reply: the last message is then taken as the question for a new run.
 */
import { type Context, Hono } from 'hono'
import { newClientId } from '@/shared/clientId.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { type Body, readBody } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { refuseBanned } from '../core/refuseBanned.ts'
import { nowTime } from '../core/sampleTime.ts'
import { mainAnswer } from '../runs/answers.ts'
import {
  type ContentBlock,
  type Conversation,
  newMessage,
  plainTextOf,
  textBlock,
} from '../runs/StoredMessage.ts'
import { startRun } from '../runs/startRun.ts'
import { CONVERSATION_LIMIT, conversationOf, firstCharacters } from './conversations.ts'

const FIRST_TITLE_LENGTH = 12

type Call = Context<BackendEnv>

export const messageRoutes = new Hono<BackendEnv>()
  .get('/conversations/:conversation/messages', c => {
    const { page = '1', limit = '50', sort } = c.req.query()
    const conversation = conversationOf(c)
    // Fetching any page, in either order, marks the whole conversation as read.
    conversation.unreadCount = 0
    if (conversation.isAwaitingReply) answerLastQuestion(c, conversation)
    const { messages } = conversation
    // The descending order is a reversed copy. Reversing in place would change the stored order,
    // which answerLastQuestion relies on to find the newest message.
    const ordered = sort === 'desc' ? messages.toReversed() : messages
    // Pages count from 1: page 2 with a limit of 50 takes messages 50 to 99.
    const [at, size] = [Number(page), Number(limit)]
    return c.json<Answer<'getConversationMessages'>>({
      data: ordered.slice((at - 1) * size, at * size),
      page: at,
      limit: size,
      total: messages.length,
    })
  })
  .post('/conversations/:conversation/messages', async c => {
    refuseBanned(c)
    // The message is checked and built before the push, so an empty one is refused with nothing
    // stored.
    const message = userMessage(c, await readBody(c))
    conversationOf(c).messages.push(message)
    return c.json<Answer<'sendConversationMessage'>>(message)
  })
  .post('/draft-messages', async c => {
    refuseBanned(c)
    const { chat, switches } = c.get('account')
    const body = await readBody(c)
    const clientMessageId = typeof body.clientMessageId === 'string' ? body.clientMessageId : undefined
    // The client hasn't heard that its message arrived, and sends it again.
    const begun = clientMessageId && chat.conversations.find(one => one.clientMessageId === clientMessageId)
    if (begun) return c.json({ ...begun.messages[0], conversationId: begun.id })
    // Tested after the search for a repeat. Otherwise the message that took the last free place
    // would be refused when sent again, though its conversation exists.
    const isFull = chat.conversations.length >= CONVERSATION_LIMIT || switches.isOn('conversationLimit')
    if (isFull) throw refusal(409, 'CHAT_CONVERSATION_QUOTA_EXCEEDED', '已达会话数量上限')
    const message = userMessage(c, body)
    // The title is cut from the message text, with a fixed one when the text yields nothing. The
    // client's id is kept on the conversation so that a repeat can be recognised.
    const conversation: Conversation = {
      id: `conv-${newClientId()}`,
      title: firstCharacters(plainTextOf(message), FIRST_TITLE_LENGTH) || '新的会话',
      isAgentDefault: false,
      messages: [message],
      unreadCount: 0,
      ...(clientMessageId && { clientMessageId }),
    }
    // New conversations go to the front of the list.
    chat.conversations.unshift(conversation)
    return c.json<Answer<'sendDraftMessage'>>({ ...message, conversationId: conversation.id })
  })
  .post('/conversations/:conversation/onboarding-guide/messages', async c => {
    const { chat, userId } = c.get('account')
    const { messages } = await readBody(c)
    const lines = (Array.isArray(messages) ? messages : []) as Record<string, string>[]
    // Any role other than "user" is stored as the agent's, and a line without a time gets the
    // present one.
    const stored = lines.map(({ role, text = '', emittedAt = nowTime() }) =>
      newMessage({
        senderId: role === 'user' ? userId : chat.agentActorId,
        content: [textBlock(text)],
        createdAt: emittedAt,
      }),
    )
    const { messages: said } = conversationOf(c)
    // They were said before the answers that have arrived since.
    said.push(...stored)
    // Sorts the stored array itself. Lines with equal times keep their order, because the sort is
    // stable.
    said.sort((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt))
    return c.json({ stored: stored.length })
  })

/**
 * A content field that isn't an array counts as empty and is refused with 400; missing metadata
 * becomes an empty object.
 */
function userMessage(c: Call, body: Body) {
  const content = Array.isArray(body.content) ? (body.content as ContentBlock[]) : []
  if (content.length === 0) throw refusal(400, 'INVALID_BODY', '消息是空的')
  return newMessage({ senderId: c.get('account').userId, content, metadata: (body.metadata ?? {}) as Body })
}

function answerLastQuestion(c: Call, conversation: Conversation) {
  const account = c.get('account')
  const question = conversation.messages.at(-1)
  // Cleared before the run starts, so a client that keeps fetching messages doesn't start a second
  // answer to the same question.
  conversation.isAwaitingReply = false
  if (!question) return
  const turn = { account, mid: question.id, text: plainTextOf(question), metadata: {}, isDebug: false }
  startRun(account, { conversationId: conversation.id, mid: question.id }, run =>
    mainAnswer({ ...turn, run }),
  )
}

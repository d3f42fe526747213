/*
 * Serves what goes along with a chat: uploaded pictures and their addresses, ratings of messages,
 * suggested topics, and answers to questions a run has asked. Both upload routes share
 * `receiveAttachment`, which puts the file into the account's store and returns the id it got
 * there.
 */
import { type Context, Hono } from 'hono'
import { textOf } from '@/shared/looseFields.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl } from '../core/ownUrl.ts'
import { readBody } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { TOPICS } from '../samples/topics.ts'

/** What surrounds the messages: pictures, ratings, suggested topics. */
export const chatRoutes = new Hono<BackendEnv>()
  .post('/conversations/:conversation/attachments', receiveAttachment)
  .post('/draft-attachments', receiveAttachment)
  .get('/chat/attachments/:file/url', c =>
    c.json<Answer<'getChatAttachmentImageUrl'>>({ downloadUrl: fileUrl(c, c.req.param('file')) }),
  )
  .post('/chat/feedback', async c => {
    const { conversationId, messageId, score } = await readBody(c)
    const conversation = c.get('account').chat.conversations.find(one => one.id === conversationId)
    const message = conversation?.messages.find(one => one.id === messageId)
    // The feedback is written as a whole, so a later score replaces the earlier one.
    if (message) message.metadata.feedback = { resonanceScore: score }
    return c.json<Answer<'submitChatFeedback'>>({ stored: true })
  })
  .post('/chat/topic-recommendations', c =>
    c.json<Answer<'getTopicRecommendations'>>({ status: 'ready', questions: TOPICS }),
  )
  .post('/chat/topic-recommendations/select', c => c.json({ ok: true }))

/** The user's answer to a question that a run waits for. */
export const interactiveRoutes = new Hono<BackendEnv>().post(
  '/:workspace/interactive/by-tool-use/:toolUse/resolve',
  c => {
    const { questions } = c.get('account').chat
    const question = questions.get(c.req.param('toolUse'))
    if (!question) throw refusal(404, 'INTERACTIVE_EXPIRED', '这一问已经过了时候')
    // The question is removed before it is answered, so it can be resolved once only; a second
    // request finds nothing and gets the 404 above.
    questions.delete(c.req.param('toolUse'))
    question.answer(true)
    return c.json({ ok: true })
  },
)

async function receiveAttachment(c: Context<BackendEnv>) {
  const { file } = await c.req.parseBody()
  // A form field can also arrive as plain text or not at all, and neither has bytes to store.
  if (!(file instanceof File)) throw refusal(400, 'INVALID_BODY', '没有收到文件')
  const stored = c.get('account').files.add(new Uint8Array(await file.arrayBuffer()), file.type)
  return c.json({ fileId: stored.id, name: textOf(file.name), size: file.size, mimeType: file.type })
}

/*
 * Follows one question through the whole controller, from the composer and the request body over
 * the streamed reply to the texts, the unread count and the sounds.
 */
import { expect, test } from 'vitest'
import { masterReply } from '@/chat/engine/testing/masterReply.ts'
import { startChatPage } from './testing/startChatPage.ts'

test('the user asks, the master answers, message by message', async () => {
  const app = await startChatPage()
  app.server.remember('main', '旧问', '旧答')
  const chat = await app.open()
  expect(app.texts()).toEqual(['旧问', '旧答'])
  expect(await chat.write('该不该换工作？')).toBe(true)
  const answer = app.server.streams.at(-1)
  expect(answer?.body).toMatchObject({ text: '该不该换工作？', conversationId: 'main', mid: 'user-3' })

  answer?.receive(...masterReply(['先看卦象。', '再看动爻。'], { mid: 'user-3' }))
  answer?.onDone()
  expect(app.texts().slice(2)).toEqual(['该不该换工作？', '先看卦象。'])
  // The reply has arrived in full, yet its second message waits for the clock: one text shows
  // before this step and two after it.
  app.clock.advance(5000)
  expect(app.texts().slice(3)).toEqual(['先看卦象。', '再看动爻。'])
  expect(chat.page()).toMatchObject({ unreadCount: 0, history: 'ready', avatarTitle: '岑老师' })
  app.clock.advance(5000)
  expect(app.sounds).toEqual(['message-receive', 'message-receive'])
})

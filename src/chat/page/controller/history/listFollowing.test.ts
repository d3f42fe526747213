/*
 * Checks when the list follows new answers and when it counts them as unread, on a chat page whose
 * clock the test moves by hand. The attached list counts its jumps and reports the ids in `below`
 * as not yet seen. `answer` sends a question and returns a function that delivers the reply, so a
 * test can scroll in between.
 */
import { expect, test } from 'vitest'
import { masterReply } from '@/chat/engine/testing/masterReply.ts'
import { startChatPage } from '../testing/startChatPage.ts'

async function openWithList() {
  const app = await startChatPage()
  app.server.remember('main', '旧问', '旧答')
  const chat = await app.open()
  const below = new Set<string>()
  let jumps = 0
  chat.attachList({
    scrollToNewest: () => void jumps++,
    idsBelow: ids => ids.filter(id => below.has(id)),
  })
  app.clock.advance(200)
  jumps = 0
  return {
    app,
    chat,
    below,
    jumps: () => jumps,
    scrollTo: (scrollTop: number) =>
      chat.handleListScroll({ scrollTop, scrollHeight: 9000, clientHeight: 600 } as Element),
    async answer(runId: string, text: string) {
      await chat.sendText(`问 ${runId}`)
      app.clock.advance(100)
      return () => {
        app.server.streams.at(-1)?.receive(...masterReply([text], { runId }))
        app.clock.advance(100)
      }
    },
  }
}

test('answers above the newest end are counted until the user has seen them', async () => {
  const { app, chat, below, scrollTo, answer } = await openWithList()
  const first = await answer('run-1', '先看卦象。')
  scrollTo(-400)
  below.add('run-1:0')
  first()
  expect(chat.page().unreadCount).toBe(1)

  below.clear()
  // Still further than 48 px from the end, so the count drops because `idsBelow` returns nothing,
  // not because the end was reached.
  scrollTo(-300)
  app.clock.advance(0)
  expect(chat.page().unreadCount).toBe(0)
})

test('a tap on the count, or coming back within reach, reads everything', async () => {
  const { app, chat, below, jumps, scrollTo, answer } = await openWithList()
  const first = await answer('run-1', '先看卦象。')
  scrollTo(-400)
  below.add('run-1:0')
  first()
  const before = jumps()
  chat.stickToBottom()
  app.clock.advance(20)
  expect([chat.page().unreadCount, jumps() - before]).toEqual([0, 1])
})

test('the list follows whoever reads at its end, but never pulls at a finger', async () => {
  const { app, chat, jumps, scrollTo, answer } = await openWithList()
  const first = await answer('run-1', '先看卦象。')
  scrollTo(-48)
  const before = jumps()
  first()
  // The list moved only 100 ms ago, less than the 150 ms it must rest, so the jump is still
  // waiting.
  expect([chat.page().unreadCount, jumps() - before]).toEqual([0, 0])
  app.clock.advance(200)
  expect(jumps() - before).toBe(1)

  app.clock.advance(5000)
  const settled = jumps()
  // Nothing has come in since the last jump, so a list 30 px from its end stays where it is.
  scrollTo(-30)
  app.clock.advance(1000)
  expect(jumps()).toBe(settled)
})

/*
 * Checks what becomes of messages that could not be sent, were cut off or were refused: they wait
 * for their author in the field or in the bar above it. The tests fail, hold or refuse something
 * at the fake server, then restart the page, change the login or leave the chat, and look at what
 * is offered afterwards. The phone carries over what outlives an app, including the server and its
 * history. In offered() the field comes first and the bar second.
 */
import { expect, test } from 'vitest'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { fakeChatServer } from '../testing/fakeChatServer.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

const quote: ChatQuote = { kind: 'message', authorRole: 'assistant', text: '旧话' }
const offline = new HttpError('network', 'Failed to fetch')
/**
 * The old app isn't closed by this. Both share one phone, so a test can go on using the old one
 * beside the new, like two tabs.
 */
const restart = ({ phone }: ChatApp) => startChatPage({ phone })

test.each([
  { name: 'one that has arrived isn’t', hasArrived: true, back: ['二', undefined] },
  { name: 'an older one with the same words doesn’t count', hasArrived: false, back: ['一', '二'] },
])('what was on its way as the app ended is given back; $name', async ({ hasArrived, back }) => {
  const before = await startChatPage()
  before.server.remember('main', '一', '嗯')
  const chat = await before.open()
  before.server.hold('sendConversationMessage')
  void chat.write('一')
  // Set between the two sendings, so the quote belongs to 二. It returns with 二: as pendingQuote
  // when 二 is in the field, within the retry when 二 is in the bar.
  before.state().setPendingQuote(quote, 'main')
  void chat.write('二')
  await before.settle()
  const app = await restart(before)
  // The history was 一, 嗯 when the words were sent. A further 一 is the sign that the first message
  // arrived, so just 二 comes back; without it both do, 一 in the field and 二 in the bar.
  if (hasArrived) app.server.remember('main', '一')
  await app.open()
  expect(app.offered()).toEqual(back)
  expect(app.state().pendingQuote ?? app.state().pendingSendRetry?.quote).toEqual(quote)
})

test('what was sent before the page knew the conversation is recognised after a restart, too', async () => {
  const before = await startChatPage()
  before.server.hold('getConversationMessages')
  const chat = await before.open()
  before.server.hold('sendConversationMessage')
  void chat.write('一')
  void chat.write('二')
  await before.settle()
  // The phone gets a fresh server, since the old one still holds back both the history and the
  // sendings.
  const app = await startChatPage({ phone: { ...before.phone, server: fakeChatServer() } })
  app.server.remember('main', '一')
  await app.open()
  expect(app.offered()).toEqual(['二', undefined])
})

test('words that failed outlive a restart until the user changes them', async () => {
  const before = await startChatPage()
  const chat = await before.open()
  before.server.fail('sendConversationMessage', offline)
  await chat.write('问')
  const app = await restart(before)
  const again = await app.open()
  expect(app.offered()).toEqual(['问', undefined])
  // Once edited, the words no longer count as the failed message. The next start offers neither
  // the old text nor the new one.
  again.typeText('问吗')
  const last = await restart(app)
  await last.open()
  expect(last.offered()).toEqual(['', undefined])
})

test('words that failed outlive a reload although another tab has sent something since', async () => {
  const other = await startChatPage()
  const before = await restart(other)
  const chat = await before.open()
  before.server.failOnce('sendConversationMessage', offline)
  await chat.write('问')
  await (await other.open()).write('别的')
  // Both pages live in one window, so the event reaches whichever of them listens. The failed
  // words must still be on the phone after it.
  window.dispatchEvent(new Event('pagehide'))
  const app = await restart(before)
  await app.open()
  expect(app.offered()).toEqual(['问', undefined])
})

test('the first message of a new conversation begins only one, also after a restart', async () => {
  const before = await startChatPage()
  // The same words stand in main with an answer. Finding them there must not pass for the arrival
  // of the new conversation's first message.
  before.server.remember('main', '新的事', '嗯')
  const chat = await before.open()
  chat.startDraftConversation()
  // Both tries arrive, and nobody hears of it.
  const { sendDraftMessage } = before.server.api
  before.server.api.sendDraftMessage = async (...args) => {
    await sendDraftMessage(...args)
    throw offline
  }
  await chat.write('新的事')
  before.server.api.sendDraftMessage = sendDraftMessage
  const app = await restart(before)
  const again = await app.open()
  expect(app.offered()).toEqual(['', '新的事'])
  expect(await again.retryPendingSend()).toBe(true)
  // Two conversations are main and a single new one, although its first message reached the server
  // more than once.
  expect([app.server.conversations.length, app.texts(), app.offered()]).toEqual([
    2,
    ['新的事'],
    ['', undefined],
  ])
})

test.each([
  { name: 'a login that ends by itself keeps the words on the phone', end: 'itself', composing: '问' },
  { name: 'signing out by hand takes them away', end: 'by hand', composing: '' },
  { name: 'and so does another person’s login', end: 'other', composing: '' },
])('$name', async ({ end, composing }) => {
  const before = await startChatPage()
  const chat = await before.open()
  before.server.fail('sendConversationMessage', offline)
  await chat.write('问')
  before.logout()
  if (end === 'by hand') before.login.getState().setManualLoggedOut(true)
  if (end === 'other') before.login.getState().setSession('other', 'token', 'refresh')
  await before.settle()
  expect(before.offered()).toEqual(['', undefined])
  // The restarted app shows what was left on the phone. The old one runs on with the words in
  // memory, so the last check finds them there even where the phone has lost them.
  const app = await restart(before)
  await app.open()
  expect(app.state().composing).toBe(composing)

  // While the app runs, they wait for their author all the same.
  before.login.getState().setSession('human', 'token', 'refresh')
  await before.settle()
  expect(before.state().composing).toBe('问')
})

test.each([
  { name: 'that could not be sent wait above the composer', error: offline, retry: { media: 'images' } },
  {
    name: 'that the server refuses are only told',
    error: new HttpError('http', 'HTTP 413', { status: 413 }),
    retry: null,
  },
])('pictures $name', async ({ error, retry }) => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendConversationMessage', error)
  app.pick(1)
  // Uploads are held so that the page can be looked at while the pictures are still on their way.
  const release = app.holdUploads()
  chat.typeText('看手相')
  await chat.pickImages()
  expect(chat.page().isSendingImages).toBe(true)
  release()
  await app.settle()
  expect([chat.page().isSendingImages, app.state().composing]).toEqual([false, '看手相'])
  // A 413 says that the content is too large, so the same pictures aren't offered again. The words
  // stay in the field either way.
  if (!retry) return expect(app.state().pendingSendRetry).toBeNull()
  expect(app.state().pendingSendRetry).toMatchObject(retry)
  app.server.fail('sendConversationMessage', null)
  expect(await chat.retryPendingSend()).toBe(true)
  expect([app.texts(), app.offered()]).toEqual([[expect.stringContaining('看手相')], ['', undefined]])
})

test('words for a new conversation wait for their author, though another person says the same', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const begin = async () => {
    chat.startDraftConversation()
    return chat.write('你好')
  }
  app.server.fail('sendDraftMessage', offline)
  expect(await begin()).toBe(false)
  app.logout()
  app.server.fail('sendDraftMessage', null)
  app.login.getState().setSession('other', 'token', 'refresh')
  await app.settle()
  // Another person's success with the same text must not settle the kept message, which is still
  // offered when its author logs in again.
  expect(await begin()).toBe(true)
  app.logout()
  app.login.getState().setSession('human', 'token', 'refresh')
  await app.settle()
  expect(app.offered()).toEqual(['', '你好'])
})

test('pictures without words give their quote back when they fail', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendConversationMessage', offline)
  app.pick(1)
  app.state().setPendingQuote(quote, 'main')
  await chat.pickImages()
  await app.settle()
  // There are no words to go back to the field, yet the quote returns to pendingQuote while the
  // pictures wait in the bar.
  expect(app.state()).toMatchObject({ pendingQuote: quote, pendingSendRetry: { media: 'images' } })
})

test('whoever returns while pictures without words are on their way sees no empty message', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.pick(1)
  // The release is thrown away, so the upload is still going when the chat opens again. The page
  // tells of it through isSendingImages, without a bubble.
  app.holdUploads()
  await chat.pickImages()
  chat.close()
  const again = await app.open()
  expect(again.page()).toMatchObject({ messages: [], isSendingImages: true })
})

/**
 * Arrives through the stream of the answer, when the message itself has been sent. That is why the
 * bubble stays while words and quote come back.
 */
const NO_CREDITS = {
  event: 'message.error',
  data: JSON.stringify({
    code: 'BILLING_QUOTA_EXCEEDED',
    vars: { precheckWouldBlock: 'true', precheckIdentityTier: 'low' },
  }),
}

test.each([
  { name: 'without credits', refusal: NO_CREDITS },
  { name: 'because too many wait', refusal: { event: 'message.rejected', data: '{}' } },
])('a question that is refused $name comes back, and its bubble stays', async ({ refusal }) => {
  const app = await startChatPage()
  const chat = await app.open()
  app.state().setPendingQuote(quote, 'main')
  await chat.write('问')
  app.server.streams[0]?.receive(refusal)
  expect([app.offered(), app.texts()]).toEqual([['问', undefined], ['问']])
  expect(app.state().pendingQuote).toEqual(quote)
})

test.each(['看手相', ''])('a refused question has its pictures again, with the words “%s”', async words => {
  const app = await startChatPage()
  const chat = await app.open()
  app.pick(1, 1)
  chat.typeText(words)
  await chat.pickImages()
  await app.settle()
  app.server.streams[0]?.receive(NO_CREDITS)
  expect(app.state()).toMatchObject({ composing: words, pendingSendRetry: { media: 'images' } })
  expect(await chat.retryPendingSend()).toBe(true)
  // The second request has to be complete in itself: the same text, then one text block and both
  // files, even if no words were typed.
  const [first, again] = app.server.streams.map(({ body }) => body)
  expect([again?.text, again?.content]).toEqual([
    first?.text,
    [expect.objectContaining({ type: 'text' }), ...Array(2).fill(expect.objectContaining({ type: 'file' }))],
  ])
  expect(app.offered()).toEqual(['', undefined])
})

test('the second of two quick questions is refused after the user has left: its words wait for them', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  await chat.write('一')
  await chat.write('二')
  const [first, second] = app.server.streams
  const begin = { event: 'run_start', data: '{"runId":"run"}' }
  // The first answer has begun, so its stream is dropped on leaving. The second hasn't, and could
  // still be refused, so its stream stays open to hear of it.
  first?.receive(begin, { event: 'delta', data: '{"runId":"run","text":"答"}' })
  chat.close()
  expect([first?.isAborted, second?.isAborted]).toEqual([true, false])
  second?.receive(begin)
  second?.receive(NO_CREDITS)
  // The refusal comes while the chat is closed: it leaves no error in the state, and 二 is offered
  // at the next opening.
  expect([second?.isAborted, app.state().chat.error]).toEqual([true, undefined])
  await app.open()
  expect(app.offered()).toEqual(['二', undefined])
})

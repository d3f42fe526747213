/*
 * Drives whole chat pages against a test server and checks what becomes of words and pictures
 * between the composer and the master's answer. Every test starts its own app, sets up what the
 * server is to hold, fail or lose before the write it concerns, and then compares three places:
 * the streams opened at the server, the texts on the page, and what the state offers for another
 * try. A write returns a promise of whether it was sent, so tests act between the write and the
 * release of a held request, where order, ownership and place can go wrong.
 */
import { expect, test, vi } from 'vitest'
import { rememberReportSource } from '@/chat/engine/followups/reportSources.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { asUlid } from '@/chat/engine/quotes/quoteWire.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'
import { composerPrefill, shownConversationId } from './composerViews.ts'

const quote: ChatQuote = { kind: 'message', authorRole: 'assistant', text: '旧话' }
/**
 * One string per stream, with its conversation and text, so that a single comparison covers
 * destination, order and number.
 */
const streamed = (app: ChatApp) =>
  app.server.streams.map(({ body }) => `${body.conversationId}: ${body.text}`)

// The binding is fixed when the message is written. When the answer comes, `show` returns early
// because another conversation is live, or none, but the master is asked all the same.
test.each(['goes to another conversation', 'closes the page'])(
  'a message on its way reaches the master where it was written, although the user %s',
  async whatHappens => {
    const app = await startChatPage()
    app.server.conversations.push({ id: 'other' })
    app.server.remember('other', '别的话')
    const chat = await app.open()
    const release = app.server.hold('sendConversationMessage')
    const sent = chat.write('问')
    if (whatHappens === 'closes the page') chat.close()
    else await chat.switchTo('other')
    // Taken after the user has left and before the server answers: whatever the late arrival added
    // to the page would show up as a difference.
    const before = app.texts()
    release()
    expect(await sent).toBe(true)
    expect(streamed(app)).toEqual(['main: 问'])
    // The master's answer fails as well, and that must not reach a user who is elsewhere, neither
    // as a toast nor as an error of the chat.
    app.server.streams[0]?.onError(new HttpError('http', 'HTTP 500', { status: 500 }))
    expect([app.texts(), app.toasts, app.state().chat.error]).toEqual([before, [], undefined])
  },
)

test('words are seen at once, wherever the server is with them', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const seen = () => chat.page().messages.map(({ text }) => text)
  const release = app.server.hold('sendConversationMessage')
  const first = chat.write('一')
  // Set between the two writes, so the quote belongs to the second message alone.
  app.state().setPendingQuote(quote, 'main')
  const sent = [first, chat.write('二')]
  expect(seen()).toEqual(['一', '二'])
  expect(chat.page().messages.at(-1)?.outgoing).toEqual({ quote })
  // `asUlid` finds no server id in a bubble that is still on its way, so `flatMap` leaves an empty
  // list. A bubble with a ULID would pass for a message that the server knows.
  expect(chat.page().messages.flatMap(({ id }) => asUlid(id) ?? [])).toEqual([])
  release()
  await Promise.all(sent)
  // Still two texts: `send` ends the outgoing bubble before `show` adds the real message,
  // otherwise each would stand there twice.
  expect(seen()).toEqual(['一', '二'])

  app.server.fail('sendConversationMessage', new Error('断线了'))
  const failed = chat.write('三')
  expect(seen()).toEqual(['一', '二', '三'])
  await failed
  expect([seen(), app.state().composing]).toEqual([['一', '二'], '三'])
})

// `after` pairs the texts on the page with the text offered for another try. A message that
// arrives leaves its line and no offer; one that fails leaves no line, and its words are offered.
test.each([
  { name: 'arrives', error: undefined, after: [['一'], undefined] },
  { name: 'fails', error: new Error('断线了'), after: [[], '一'] },
])('whoever returns sees what is still on its way, until it $name', async ({ error, after }) => {
  const app = await startChatPage()
  const chat = await app.open()
  const release = app.server.hold('sendConversationMessage')
  if (error) app.server.fail('sendConversationMessage', error)
  const sent = chat.write('一')
  chat.close()
  // A second page in the same app: the bubble has to outlive the page on which it was written.
  const again = await app.open()
  const seen = () => again.page().messages.map(({ text }) => text)
  expect(seen()).toEqual(['一'])
  release()
  await sent
  await app.settle()
  expect([seen(), app.state().pendingSendRetry?.text]).toEqual(after)
})

test('two quick messages keep their order, though the first one takes longer', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const release = app.server.hold('sendConversationMessage')
  const first = chat.write('一')
  const releaseNext = app.server.hold('sendConversationMessage')
  const second = chat.write('二')
  // The second hold is let go first, which gives the second message its chance to overtake. It
  // can't, because `send` waits for the latest message of the conversation before it makes its own
  // request.
  releaseNext()
  await app.settle()
  expect(chat.page().messages.map(({ text }) => text)).toEqual(['一', '二'])
  release()
  await Promise.all([first, second])
  expect(streamed(app)).toEqual(['main: 一', 'main: 二'])
})

test('what is written before a new conversation exists waits for it, and cuts nothing off', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.startDraftConversation()
  const release = app.server.hold('sendDraftMessage')
  // Set without a conversation, as the draft has none yet. The first message takes it, which
  // `messageQuotes` confirms below.
  app.state().setPendingQuote(quote)
  const sent = [chat.write('一'), chat.write('二'), chat.write('三')]
  await app.settle()
  // While the creation is held, the second and third message wait in the loop of `deliver` and
  // send no request of their own.
  expect(app.server.calls.filter(call => call === 'sendConversationMessage')).toEqual([])
  release()
  expect(await Promise.all(sent)).toEqual([true, true, true])

  const { place } = chat.page()
  const id = place.kind === 'conversation' ? place.conversationId : ''
  expect(streamed(app)).toEqual([`${id}: 一`, `${id}: 二`, `${id}: 三`])
  expect(app.texts()).toEqual(['一', '二', '三'])
  // The later questions are asked while an earlier answer may still be running, and must not abort
  // it.
  expect(app.server.streams.some(({ isAborted }) => isAborted)).toBe(false)
  expect(app.state().messageQuotes).toEqual({ 'user-1': quote })
  expect(app.addresses.at(-1)).toContain(id)
  await app.settle()
  // The conversation that was there before and a single new one, although three messages were
  // written in the draft.
  expect(chat.page().conversations).toHaveLength(2)
})

test('when the first message of a new conversation fails, the next one begins it', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.startDraftConversation()
  // When the creation fails, `createConversation` removes it from `creations` before it returns
  // null. The second message, which waited for it, then finds no entry and creates the
  // conversation itself.
  app.server.failOnce('sendDraftMessage', new Error('断线了'), 2)
  expect(await Promise.all([chat.write('一'), chat.write('二')])).toEqual([false, true])
  expect([app.toasts, app.texts(), app.state().composing]).toEqual([['断线了'], ['二'], '一'])
})

// `typed` is what the user writes while the message is on its way. If that is nothing, the failed
// text goes back into the composer; otherwise the newer words stay there and `retry` is offered
// beside them.
test.each([
  { name: 'returns to the empty composer', typed: '', quoted: undefined, composing: '问', retry: null },
  { name: 'returns with its quote', typed: '', quoted: quote, composing: '问', retry: null },
  {
    name: 'is offered again beside newer words',
    typed: '新',
    quoted: undefined,
    composing: '新',
    retry: '问',
  },
  { name: 'is offered again with its quote', typed: '新', quoted: quote, composing: '新', retry: '问' },
])('a message that fails $name', async ({ typed, quoted, composing, retry }) => {
  const app = await startChatPage()
  const chat = await app.open()
  if (quoted) app.state().setPendingQuote(quoted, 'main')
  // An error without words of its own, so the user is told the general sentence.
  app.server.fail('sendConversationMessage', new Error(''))
  const sent = chat.write('问')
  // Checked before the send is awaited: text and quote leave the composer at once, which frees it
  // for the next words.
  expect(app.state()).toMatchObject({ composing: '', pendingQuote: null })
  chat.typeText(typed)
  expect(await sent).toBe(false)
  expect(app.toasts).toEqual(['消息发送失败'])
  expect(app.state().composing).toBe(composing)
  // The quote follows its text. If the text is only offered again, the composer stays without a
  // quote, or the newer words would be sent with it.
  expect(app.state().pendingQuote).toEqual(retry ? null : (quoted ?? null))
  expect(app.state().pendingSendRetry?.text ?? null).toBe(retry)

  app.server.fail('sendConversationMessage', null)
  // The retry sends the offered text and leaves `新` in the composer, while a submit empties the
  // composer.
  expect(await (retry ? chat.retryPendingSend() : chat.submitComposer())).toBe(true)
  expect(app.state()).toMatchObject({ composing: retry ? '新' : '', pendingSendRetry: null })
  expect(Object.values(app.state().messageQuotes)).toEqual(quoted ? [quoted] : [])
})

test.each([
  { name: 'of plain messages', waiting: undefined },
  { name: 'one of them with a quote', waiting: quote },
])(
  'of several messages that fail none is lost, also when a later one gets through: $name',
  async ({ waiting }) => {
    const app = await startChatPage()
    const chat = await app.open()
    app.server.fail('sendConversationMessage', new Error('断线了'))
    const sent = [chat.write('一')]
    if (waiting) app.state().setPendingQuote(waiting, 'main')
    await Promise.all([...sent, chat.write('二'), chat.write('三')])
    // Three texts fail, but the composer and the offer hold one each: the first takes the
    // composer, the second is offered, and the third waits its turn.
    expect(app.state()).toMatchObject({
      composing: '一',
      pendingSendRetry: { text: '二', quote: waiting },
    })
    app.server.fail('sendConversationMessage', null)
    await chat.submitComposer()
    await chat.retryPendingSend()
    // Once the second is through, the third moves up. It has no quote, so that of the second must
    // not stick to the offer.
    expect(app.state().pendingSendRetry).toMatchObject({ text: '三', quote: undefined })
    await chat.retryPendingSend()
    expect(app.texts()).toEqual(['一', '二', '三'])
  },
)

test('words that were said again are not offered any more', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.failOnce('sendConversationMessage', new Error('断线了'))
  const sent = chat.write('问')
  chat.typeText('新')
  await sent
  expect(app.state().pendingSendRetry?.text).toBe('问')
  // Typed by hand instead of retried: the same words have now been sent, and a remaining offer
  // would send them twice.
  await chat.write('问')
  expect(app.state().pendingSendRetry).toBeNull()
})

test('a failed text waits in its own conversation', async () => {
  const app = await startChatPage()
  app.server.conversations.push({ id: 'other' })
  const chat = await app.open()
  const release = app.server.hold('sendConversationMessage')
  app.server.fail('sendConversationMessage', new Error('断线了'))
  const sent = chat.write('问')
  await chat.switchTo('other')
  release()
  await sent
  // The failure belongs to `main`, so the composer of `other` stays empty and offers nothing.
  expect(app.state()).toMatchObject({ composing: '', pendingSendRetry: null })
  await chat.switchTo('main')
  app.server.fail('sendConversationMessage', null)
  // Nothing was typed after the return: what is submitted is the failed text, back in its
  // composer.
  expect(await chat.submitComposer()).toBe(true)
  expect(app.texts()).toEqual(['问'])
})

test('a suggestion tapped twice is asked once, typed words as often as they are sent', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.typeText('半句')
  // The second tap comes while the first is still being sent and is dropped. Once that is done,
  // the same suggestion counts again, as the next send shows.
  expect(await Promise.all([chat.sendText('看看财运'), chat.sendText('看看财运')])).toEqual([true, false])
  expect(app.state().composing).toBe('半句')
  expect(await chat.sendText('看看财运')).toBe(true)
  await Promise.all([chat.write('在吗'), chat.write('在吗')])
  expect(app.texts()).toEqual(['看看财运', '看看财运', '在吗', '在吗'])
})

test.each([
  {
    name: 'an error of the program',
    error: new TypeError("Cannot read properties of undefined (reading 'id')"),
  },
  { name: 'an answer without a message', error: null },
])('$name is told in plain words, and the text stays', async ({ error }) => {
  const app = await startChatPage()
  const chat = await app.open()
  // The second case has no error to throw: the call succeeds with something that is no message.
  // `as never` gets it past the type check.
  if (error) app.server.fail('sendConversationMessage', error)
  else vi.spyOn(app.server.api, 'sendConversationMessage').mockResolvedValue('<html>' as never)
  expect(await chat.write('问')).toBe(false)
  expect([app.toasts, app.state().composing, app.texts()]).toEqual([['消息发送失败'], '问', []])
})

// `isLineBack` tells whether the history can be read right after the answer got lost. If so, the
// first try already counts as sent; if not, it counts as failed and the next try has to discover
// the message.
test.each([
  { name: 'is known to have arrived', isLineBack: true, isSent: [true] },
  { name: 'is found when it is sent again', isLineBack: false, isSent: [false, true] },
])('a message whose answer gets lost $name', async ({ isLineBack, isSent }) => {
  const app = await startChatPage()
  // The same words with an answer are already in the history. That older line must not be taken
  // for the new message.
  app.server.remember('main', '在吗', '在')
  const chat = await app.open()
  app.server.loseAnswer('sendConversationMessage')
  if (!isLineBack) app.server.failOnce('getConversationMessages', new HttpError('network', ''))
  const results = [await chat.write('在吗')]
  // A failed try puts the words back into the composer, so submitting it is the second try.
  while (!results.at(-1)) results.push(await chat.submitComposer())
  expect(results).toEqual(isSent)
  expect(app.toasts).toHaveLength(isSent.length - 1)
  expect([streamed(app), app.texts()]).toEqual([['main: 在吗'], ['在吗', '在', '在吗']])
  // One request in both cases: the second try finds the message at the server instead of posting
  // it again.
  expect(app.server.calls.filter(call => call === 'sendConversationMessage')).toHaveLength(1)

  // Saying the same once more is another message.
  await chat.write('在吗')
  expect([app.texts().length, app.server.streams.length]).toEqual([4, 2])
})

test('a new conversation begins once, though the answer to its first message gets lost', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.startDraftConversation()
  app.server.loseAnswer('sendDraftMessage')
  expect(await chat.write('问')).toBe(true)
  // The server had created the conversation although the page never heard of it. Beginning it
  // again would make three.
  expect([app.server.conversations.length, app.texts(), app.toasts]).toEqual([2, ['问'], []])
})

test('a ban is said, and the words stay', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const banned = new HttpError('http', 'HTTP 403', { status: 403, body: { code: 'ACCOUNT_BANNED' } })
  app.server.fail('sendConversationMessage', banned)
  await chat.write('问')
  expect(app.login.getState().bannedNotice).toContain('已被封禁')
  expect(app.state().composing).toBe('问')
  expect(await chat.submitComposer()).toBe(false)
})

test('a question about a report leads to its conversation and is asked ahead of what is typed', async () => {
  const app = await startChatPage()
  rememberReportSource('report', { spaceId: 'workspace', conversationId: 'other', agentInstanceId: 'master' })
  const chat = await app.open()
  app.state().requestComposerPrefill('这份报告怎么看？', 'report')
  app.state().setPendingQuote(quote)
  chat.pageShown()
  await app.settle()
  expect(chat.page().place).toMatchObject({ conversationId: 'other' })
  await chat.write('说细些')
  // The question from the report comes first, then the typed words on a new line, as one message
  // to the conversation of the report.
  expect(streamed(app)).toEqual(['other: 这份报告怎么看？\n说细些'])
  expect(app.state()).toMatchObject({ pendingComposerPrefill: null, messageQuotes: { 'user-1': quote } })
})

// Here the source lacks the `agentInstanceId` that a conversation's binding needs, so the page
// stays where it is and shows the question there.
test('a question about a report whose agent is unknown waits where the user is', async () => {
  const app = await startChatPage()
  rememberReportSource('report', { spaceId: 'workspace', conversationId: 'other' })
  const chat = await app.open()
  app.state().requestComposerPrefill('这份报告怎么看？', 'report')
  chat.pageShown()
  await app.settle()
  const conversationId = shownConversationId(chat.page())
  expect(composerPrefill(app.state(), conversationId)?.text).toBe('这份报告怎么看？')
})

test('in a new conversation a question about an older report is seen, and asked there', async () => {
  const app = await startChatPage()
  rememberReportSource('report', { spaceId: 'workspace', conversationId: 'other', agentInstanceId: 'master' })
  const chat = await app.open()
  const shown = () => composerPrefill(app.state(), shownConversationId(chat.page()))?.text
  chat.startDraftConversation()
  app.state().requestComposerPrefill('这份报告怎么看？', 'report')
  chat.pageShown()
  expect(shown()).toBe('这份报告怎么看？')

  // A suggestion goes out without the waiting question. The draft becomes a conversation by it,
  // and the question has to move along to the new id.
  await chat.sendText('先问别的')
  const conversationId = app.state().contentConversationId
  chat.pageShown()
  expect([shown(), chat.page().place]).toMatchObject(['这份报告怎么看？', { conversationId }])
  await chat.submitComposer()
  expect(streamed(app)).toEqual([`${conversationId}: 先问别的`, `${conversationId}: 这份报告怎么看？`])
})

// Only the first message comes from the prefill. The second is typed freely and must still carry
// `selfCastIntent`.
test('answers about the own cast stay about it', async () => {
  const app = await startChatPage()
  app.state().requestComposerPrefill('我今天如何？', 'home-sanjie')
  const chat = await app.open()
  await chat.submitComposer()
  await chat.write('还有呢？')
  expect(app.server.streams.map(({ body }) => body.metadata)).toEqual(
    Array(2).fill({ source: 'tavik-user-ui.chat', selfCastIntent: true }),
  )
})

test('pictures go with the typed words, in one message', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  // 5,242,880 bytes are 5 × 1024 × 1024, the largest size that is accepted. One byte more is
  // refused in the next test.
  app.pick(5_242_880, 1)
  chat.typeText('看手相')
  await chat.pickImages()
  await app.settle()
  const [stream] = app.server.streams
  expect(stream?.body.content).toMatchObject([
    { text: '看手相' },
    { file_id: 'file-1' },
    { file_id: 'file-2' },
  ])
  expect(app.state().messageImages['user-1']).toMatchObject([
    { localPath: 'blob:0' },
    { localPath: 'blob:1' },
  ])
})

// In the first two cases one picture is fine and the other is not. Neither is sent, so no message
// goes out with only part of what was picked.
test.each([
  { name: 'too large', sizes: [5_242_881, 1], error: null, told: '图片不能超过 5MB' },
  { name: 'empty', sizes: [1, 0], error: null, told: '图片是空的，请重新选择' },
  { name: 'not sent', sizes: [1], error: new Error(''), told: '图片消息发送失败' },
])('pictures that are $name leave the words in the composer', async ({ sizes, error, told }) => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendConversationMessage', error)
  app.pick(...sizes)
  chat.typeText('看手相')
  await chat.pickImages()
  await app.settle()
  expect([app.toasts, app.state().composing, app.server.streams]).toEqual([[told], '看手相', []])
})

test('pictures that upload while the user is away are there on return, and no text waits for them', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const release = app.holdUploads()
  app.pick(1)
  await chat.pickImages()
  chat.close()
  const again = await app.open()
  // Resolves while the upload is still held: a text must not queue behind pictures.
  expect(await again.write('等会儿看图')).toBe(true)
  release()
  await app.settle()
  // Pictures picked without words get a sentence of their own, and come second because they
  // reached the server later.
  expect(app.texts()).toEqual(['等会儿看图', expect.stringContaining('请看看我刚上传的图片。')])
})

test('a login that ends by itself gives the words back to the one who wrote them, in their conversation', async () => {
  const app = await startChatPage()
  const login = async (humanId: string) => {
    app.login.getState().setSession(humanId, 'token', 'refresh')
    await app.settle()
    return app.state().composing
  }
  const chat = await app.open()
  const refused = new HttpError('http', 'HTTP 401', { status: 401 })
  app.server.failOnce('sendConversationMessage', refused)
  const release = app.server.hold('sendConversationMessage')
  app.state().setPendingQuote(quote, 'main')
  const sent = chat.write('在路上')
  chat.typeText('没写完')
  app.logout()
  release()
  // The author is gone, so nobody is told, and the composer is empty for whoever logs in next.
  expect([await sent, app.toasts, app.state().composing]).toEqual([false, [], ''])

  expect(await login('other')).toBe('')
  app.logout()
  // The unfinished words return to the composer. The sent ones find it taken and are offered
  // beside it, still with their quote.
  expect(await login('human')).toBe('没写完')
  expect(app.state().pendingSendRetry).toMatchObject({ text: '在路上', quote })
})

test('nothing of a message that is still on its way reaches the next person', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const release = app.server.hold('sendConversationMessage')
  const sent = chat.write('秘密')
  app.logout()
  // The test's server has one history for everybody.
  app.server.hold('getConversationMessages')
  app.login.getState().setSession('other', 'token', 'refresh')
  release()
  // `deliver` gives true only while the author is still logged in. `send` checks the same just
  // before its request, and `ask` before it opens a stream.
  expect(await sent).toBe(false)
  expect([app.server.streams, app.texts(), app.state().pendingSendRetry]).toEqual([[], [], null])
})

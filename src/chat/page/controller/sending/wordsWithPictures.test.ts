/*
 * Drives a chat page against the fake server and checks that words, pictures and quotes sent
 * together stay together when sending fails. A try fails in one of two ways: the send call itself
 * is rejected and opens no stream, or the call succeeds and an error arrives on the open stream.
 * The helper asked reads the streams, so a rejected call leaves no trace there, while a refused
 * question counts as asked. The helper waiting reads the field and the bar, the two places a
 * failed message returns to. The tests bring about a failure, change what is shown or typed, send
 * again and compare both.
 */
import { expect, test } from 'vitest'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

const quote: ChatQuote = { kind: 'message', authorRole: 'assistant', text: '旧话' }
/**
 * Stands for a lost line: given to fail or failOnce it rejects a call, given to onError it breaks
 * a stream.
 */
const offline = new HttpError('network', 'Failed to fetch')
/**
 * Arrives as a frame on an open stream, after the server has already stored the message.
 */
const noCredits = {
  event: 'message.error',
  data: JSON.stringify({
    code: 'BILLING_QUOTA_EXCEEDED',
    vars: { precheckWouldBlock: 'true', precheckIdentityTier: 'low' },
  }),
}

/** What the master was asked: the words, and how many pictures came with them. */
const asked = (app: ChatApp) =>
  app.server.streams.flatMap(({ body }) =>
    body.text ? `${body.text} +${Math.max(0, ((body.content as unknown[]) ?? []).length - 1)}` : [],
  )
/** The words in the field, and what the bar above it offers. */
const waiting = ({ state }: ChatApp) => [state().composing, state().pendingSendRetry?.media]

/**
 * The words are in the field before the pictures are picked, so both go out as one message. With
 * the default words and one picture, asked gives "看手相 +1".
 */
async function sendPicture(app: ChatApp, chat: Awaited<ReturnType<ChatApp['open']>>, words = '看手相') {
  app.pick(1)
  chat.typeText(words)
  await chat.pickImages()
  await app.settle()
}

/**
 * The send call succeeds and the refusal comes on stream 0, so later checks of asked begin with
 * this first "看手相 +1". On return the words are in the field and the bar offers the picture; both
 * are views of one unsent message.
 */
async function refuseForWantOfCredits() {
  const app = await startChatPage()
  const chat = await app.open()
  await sendPicture(app, chat)
  app.server.streams[0]?.receive(noCredits)
  expect(waiting(app)).toEqual(['看手相', 'images'])
  return { app, chat }
}

// The entries of typed are typed one after the other. An empty string first empties the field,
// which must not part the picture from the message. With nothing typed afterwards, the picture
// goes out with a stock sentence.
test.each([
  { name: 'from the field', send: 'submitComposer', typed: [], text: '看手相' },
  { name: 'from the bar', send: 'retryPendingSend', typed: [], text: '看手相' },
  { name: 'from the field with other words', send: 'submitComposer', typed: ['', '看面相'], text: '看面相' },
  { name: 'from the bar with other words', send: 'retryPendingSend', typed: ['看面相'], text: '看面相' },
  {
    name: 'from the bar without words',
    send: 'retryPendingSend',
    typed: [''],
    text: '请看看我刚上传的图片。',
  },
] as const)('a refused question goes out again whole, $name', async ({ send, typed, text }) => {
  const { app, chat } = await refuseForWantOfCredits()
  for (const words of typed) chat.typeText(words)
  expect(app.state().pendingSendRetry?.media).toBe('images')
  expect(await chat[send]()).toBe(true)
  // The first entry is the refused try and the second the new one. The field and the bar are empty
  // afterwards, whichever of them sent it.
  expect([asked(app), waiting(app)]).toEqual([
    ['看手相 +1', `${text} +1`],
    ['', undefined],
  ])
})

test('once the pictures are put away, the words go alone', async () => {
  const { app, chat } = await refuseForWantOfCredits()
  // The message is still being composed, so putting it away removes only its pictures. The words
  // stay in the field and the bar has nothing more to offer.
  chat.dismissPendingSendRetry()
  expect(waiting(app)).toEqual(['看手相', undefined])
  await chat.submitComposer()
  expect(asked(app)).toEqual(['看手相 +1', '看手相 +0'])
})

test('a question asked again after the line was lost has its picture back when it is refused', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  await sendPicture(app, chat)
  // The stream breaks without an error frame, so this is no refusal. Showing the page again leads
  // to a second stream, and the refusal arrives on that one.
  app.server.streams[0]?.onError(offline)
  await app.settle()
  chat.pageShown()
  await app.settle()
  app.server.streams[1]?.receive(noCredits)
  expect(waiting(app)).toEqual(['看手相', 'images'])
})

test.each([
  { name: 'another conversation', leave: 'switch', words: '看手相' },
  { name: 'another conversation, with other words', leave: 'switch', words: '看面相' },
  { name: 'another page', leave: 'close', words: '看手相' },
])('words and pictures are together again after a visit to $name', async ({ leave, words }) => {
  const { app, chat } = await refuseForWantOfCredits()
  app.server.conversations.push({ id: 'other' })
  // Typed before leaving, so that the visit has to preserve the edited words and not those that
  // were first sent.
  chat.typeText(words)
  let again = chat
  if (leave === 'switch') {
    await chat.switchTo('other')
    // The other conversation shows nothing of the unsent message; it appears again only with its
    // own.
    expect(waiting(app)).toEqual(['', undefined])
    await chat.switchTo('main')
  } else {
    chat.close()
    again = await app.open()
  }
  expect(waiting(app)).toEqual([words, 'images'])
  await again.submitComposer()
  expect(asked(app).at(-1)).toBe(`${words} +1`)
})

test('a quote that was taken off what came back stays off after a visit to another conversation', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.conversations.push({ id: 'other' })
  app.server.failOnce('sendConversationMessage', offline)
  app.state().setPendingQuote(quote, 'main')
  await chat.write('看手相')
  expect([waiting(app)[0], app.state().pendingQuote]).toEqual(['看手相', quote])
  // The quote came back with the words, and the user takes it off. Composing the message anew on
  // return must not bring it back.
  app.state().setPendingQuote(null)
  await chat.switchTo('other')
  await chat.switchTo('main')
  expect([waiting(app)[0], app.state().pendingQuote]).toEqual(['看手相', null])
})

test.each([
  { name: 'has other words', typed: '新', isVoiceInput: false },
  { name: 'is hidden while the user speaks', typed: '', isVoiceInput: true },
])(
  'where the field $name, the bar sends the pictures with their own words, and puts away only the pictures',
  async ({ typed, isVoiceInput }) => {
    const app = await startChatPage()
    const chat = await app.open()
    app.server.fail('sendConversationMessage', offline)
    // Holding the uploads gives time to fill or hide the field while the message is under way.
    // When it then fails, it finds no free field and waits in the bar with its own words.
    const failBeside = async () => {
      const release = app.holdUploads()
      app.state().setPendingQuote(quote, 'main')
      await sendPicture(app, chat)
      chat.typeText(typed)
      // The second round finds the mode already set. Toggling without this check would switch it
      // back.
      if (isVoiceInput !== chat.page().isVoiceInput) chat.toggleVoiceInputMode()
      release()
      await app.settle()
      expect(waiting(app)).toEqual([typed, 'images'])
    }
    await failBeside()
    chat.dismissPendingSendRetry()
    // The first dismissal takes only the pictures: the field still isn't free, so the words and
    // their quote wait in the bar. The second dismissal removes those too.
    expect(app.state().pendingSendRetry).toMatchObject({ text: '看手相', quote, media: undefined })
    chat.dismissPendingSendRetry()

    await failBeside()
    app.server.fail('sendConversationMessage', null)
    expect(await chat.retryPendingSend()).toBe(true)
    // Three sends were tried, but the two rejected ones opened no stream. What is typed in the
    // field is not part of the retried message and stays there.
    expect([asked(app), waiting(app)]).toEqual([['看手相 +1'], [typed, undefined]])
    expect(Object.values(app.state().messageQuotes)).toEqual([quote])
  },
)

test('a picture without words waits alone: what is written next needs no upload, but the bar takes it along', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  // Only the picture's send fails. Without words it has nothing to put in the field, so it waits
  // in the bar and the next text goes out alone as "+0".
  app.server.failOnce('sendConversationMessage', offline)
  await sendPicture(app, chat, '')
  await chat.write('在吗')
  // The field is shown beside the waiting picture, so a retry from the bar takes these words
  // along.
  chat.typeText('看手相')
  await chat.retryPendingSend()
  expect([asked(app), waiting(app)]).toEqual([
    ['在吗 +0', '看手相 +1'],
    ['', undefined],
  ])
})

test('a picture that has failed twice stays in the bar once its words are deleted, and holds nothing back', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendConversationMessage', offline)
  app.state().setPendingQuote(quote, 'main')
  await sendPicture(app, chat)
  // The second failure of the same picture. From here an emptied field lets new words go alone,
  // unlike after a single failure, where new words take the picture with them.
  await chat.submitComposer()
  expect(waiting(app)).toEqual(['看手相', 'images'])
  app.server.fail('sendConversationMessage', null)
  chat.typeText('')
  expect([waiting(app), app.state().pendingQuote]).toEqual([['', 'images'], quote])
  await chat.write('在吗')
  await chat.retryPendingSend()
  expect([asked(app), waiting(app)]).toEqual([
    ['在吗 +0', '请看看我刚上传的图片。 +1'],
    ['', undefined],
  ])
  // Two messages went out, but the quote is recorded for one alone.
  expect(Object.values(app.state().messageQuotes)).toEqual([quote])
})

test('a picture that has failed once stays with the words that take the place of its own', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  // The first failure meets the words alone, the second the words with the picture. The words have
  // thus failed twice, but the picture only once, and it still goes with what is written next.
  app.server.failOnce('sendConversationMessage', offline, 2)
  await chat.write('看手相')
  await sendPicture(app, chat)
  chat.typeText('')
  await chat.write('看面相')
  expect(asked(app)).toEqual(['看面相 +1'])
})

test('a picture that is sent from elsewhere takes along neither half a sentence nor another question', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendDraftMessage', offline)
  chat.startDraftConversation()
  // This picture has no words and waits in the bar, which leaves the field free for the words of
  // the second one.
  await sendPicture(app, chat, '')
  await sendPicture(app, chat, '看手相')
  await chat.switchTo('main')
  app.server.fail('sendDraftMessage', null)
  await chat.retryPendingSend()
  // The stock sentence shows that the retry took neither the words of the second message nor
  // anything from the field.
  expect(asked(app)).toEqual(['请看看我刚上传的图片。 +1'])
  await chat.submitComposer()
  expect(asked(app).at(-1)).toBe('看手相 +1')
})

test('a question that is refused while the user speaks is in the field again when they type', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendConversationMessage', offline)
  const release = app.holdUploads()
  await sendPicture(app, chat)
  chat.toggleVoiceInputMode()
  release()
  await app.settle()
  // The bar offers the picture in both modes; only the words depend on whether the field is
  // visible.
  expect(waiting(app)).toEqual(['', 'images'])
  chat.toggleVoiceInputMode()
  expect(waiting(app)).toEqual(['看手相', 'images'])
})

test('another picture joins the one that came back with its words', async () => {
  const { app, chat } = await refuseForWantOfCredits()
  // Nothing is typed here: the words that came back are still in the field, and the new picture
  // makes two.
  app.pick(1)
  await chat.pickImages()
  await app.settle()
  expect([asked(app), waiting(app)]).toEqual([
    ['看手相 +1', '看手相 +2'],
    ['', undefined],
  ])
})

test('a prepared question goes out with the words and pictures that came back', async () => {
  const { app, chat } = await refuseForWantOfCredits()
  app.state().requestComposerPrefill('我今天如何？', 'home')
  await chat.submitComposer()
  // The prepared question comes first and the returned words follow on a new line, all in one
  // message with the picture.
  expect(asked(app).at(-1)).toBe('我今天如何？\n看手相 +1')
})

test('of several failed messages each keeps what is its own', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.fail('sendConversationMessage', offline)
  const release = app.holdUploads()
  await sendPicture(app, chat, '一')
  await sendPicture(app, chat, '二')
  // This one needs no upload, so it fails first and takes the free field. The two with pictures
  // fail later, find it taken and wait in the bar in the order they were sent.
  await chat.write('三')
  release()
  await app.settle()
  app.server.fail('sendConversationMessage', null)
  while (app.state().pendingSendRetry) expect(await chat.retryPendingSend()).toBe(true)
  await chat.submitComposer()
  expect([asked(app), waiting(app)]).toEqual([
    ['一 +1', '二 +1', '三 +0'],
    ['', undefined],
  ])
})

test('a field that was emptied for other words to a picture takes no other message', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  await sendPicture(app, chat)
  // The second message has to fail after the first has come back and its field has been emptied.
  // The hold fixes that order.
  const release = app.server.hold('sendConversationMessage')
  app.server.failOnce('sendConversationMessage', offline)
  const second = chat.write('在吗')
  app.server.streams[0]?.receive(noCredits)
  chat.typeText('')
  release()
  await second
  // The field looks free, but the first message is still being composed there. The second one
  // therefore waits, and the bar offers the picture first.
  expect(waiting(app)).toEqual(['', 'images'])
  await chat.write('看面相')
  expect(app.offered()).toEqual(['', '在吗'])
  await chat.retryPendingSend()
  expect(asked(app)).toEqual(['看手相 +1', '看面相 +1', '在吗 +0'])
})

test('words and pictures for a conversation that was deleted elsewhere go along to the main one', async () => {
  const app = await startChatPage()
  app.server.conversations.push({ id: 'other' })
  const chat = await app.open()
  await chat.switchTo('other')
  const gone = new HttpError('http', 'HTTP 404', { status: 404 })
  app.server.failOnce('sendConversationMessage', gone)
  // The 404 of the send makes the page look at the history again, and this is the answer it finds
  // there. Only then does it move to the main conversation.
  app.server.failOnce('getConversationMessages', gone)
  await sendPicture(app, chat)
  await app.settle()
  expect([chat.page().place, waiting(app)]).toMatchObject([{ conversationId: 'main' }, ['看手相', 'images']])
  await chat.submitComposer()
  expect(asked(app)).toEqual(['看手相 +1'])
})

test('the first question of a new conversation begins it with its picture, also at the second try', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.startDraftConversation()
  app.server.failOnce('sendDraftMessage', offline, 2)
  await sendPicture(app, chat)
  expect(waiting(app)).toEqual(['看手相', 'images'])
  await chat.switchTo('main')
  // Words of a draft return only to the field of that draft. Elsewhere the bar offers them, and
  // the retry still begins the new conversation.
  expect(waiting(app)).toEqual(['', 'images'])
  expect(await chat.retryPendingSend()).toBe(true)
  // The two conversations are the main one and the one that the draft began.
  expect([asked(app), app.server.conversations.length]).toEqual([['看手相 +1'], 2])
})

test('after a restart the words are there, and the picture has ended with the app', async () => {
  const before = await startChatPage()
  const chat = await before.open()
  before.server.fail('sendConversationMessage', offline)
  await sendPicture(before, chat)
  // Handing over the same phone makes this a restart: what it keeps outlives the first app.
  const app = await startChatPage({ phone: before.phone })
  before.server.fail('sendConversationMessage', null)
  const again = await app.open()
  expect(waiting(app)).toEqual(['看手相', undefined])
  // Awaited only after the clock has moved on; waiting here would keep the test from ever
  // advancing it.
  const sent = again.submitComposer()
  await app.settle()
  // The first try may still have been on its way.
  app.clock.advance(15_000)
  expect([await sent, asked(app)]).toEqual([true, ['看手相 +0']])
})

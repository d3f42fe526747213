/*
 * Drives a chat page against a fake server through cases in which a message arrived without its
 * sender hearing of it, or its answer was refused, cut off or not yet begun. Many tests use
 * sendUnheard, after which the words come back to the composer although the server has them. A
 * return of the user, a restart on the same phone or a second try must then find the message in
 * the history. The checks compare what is offered for sending again, how many sendings the server
 * counted, and which answers were asked for.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

const offline = new HttpError('network', 'Failed to fetch')
/**
 * One entry for each stream opened, in order, so a text that stands here twice was asked twice.
 * Streams without a text are entries too, hence the filter(Boolean) in some tests.
 */
const asked = (app: ChatApp) => app.server.streams.map(({ body }) => body.text)
/**
 * The server belongs to the phone, so after a restart this still counts what the earlier app sent.
 */
const sendings = (app: ChatApp) => app.server.calls.filter(call => call === 'sendConversationMessage').length

/** The message reaches the server, but the line is gone before anybody hears of it. */
async function sendUnheard(app: ChatApp, send: () => Promise<unknown>) {
  app.server.loseAnswer('sendConversationMessage')
  // The history has to fail as well: if it could be read, the page might find the message there at
  // once.
  app.server.fail('getConversationMessages', offline)
  await send()
  await app.settle()
  app.server.fail('getConversationMessages', null)
}

test.each([
  { name: 'after a restart', how: 'restart' },
  { name: 'once the user is back', how: 'return' },
])('a question that arrived unheard is answered $name, and no longer offered', async ({ how }) => {
  const before = await startChatPage()
  // The same words were said and answered before. A match by text alone would take that old
  // message for the new one, and no answer would be asked for.
  before.server.remember('main', '问', '答')
  const chat = await before.open()
  await sendUnheard(before, () => chat.write('问'))
  // The first value is the text in the field, the second the text that waits in the bar above it.
  expect(before.offered()).toEqual(['问', undefined])
  const app = how === 'restart' ? await startChatPage({ phone: before.phone }) : before
  if (how === 'restart') await app.open()
  else chat.pageShown()
  await app.settle()
  expect([app.offered(), app.texts(), asked(app)]).toEqual([['', undefined], ['问', '答', '问'], ['问']])
  // One more start must neither send nor ask again, so both counts stay at one.
  await (await startChatPage({ phone: before.phone })).open()
  expect([sendings(app), asked(app)]).toEqual([1, ['问']])
})

// The message sent here gets the id user-1. A run with that mid is its own answer, so nothing is
// asked; a run for user-0 answers something else, and the question is still asked once.
test.each([
  { name: 'something was said since', later: true, mid: undefined, answers: [] },
  { name: 'its answer is being written', later: false, mid: 'user-1', answers: [] },
  { name: 'an earlier question is being answered', later: false, mid: 'user-0', answers: ['问'] },
])('a question that arrived unheard is no longer offered when $name', async ({ later, mid, answers }) => {
  const before = await startChatPage()
  const chat = await before.open()
  await sendUnheard(before, () => chat.write('问'))
  const app = await startChatPage({ phone: before.phone })
  if (later) app.server.answerUnheard('main', '答')
  if (mid) app.server.setRuns(null, [{ runId: 'run', mid }])
  await app.open()
  await app.settle()
  expect(app.offered()).toEqual(['', undefined])
  expect(asked(app).filter(Boolean)).toEqual(answers)
})

// Giving the words or the picture up cuts the tie to the first try. What is sent next counts as a
// second message, and it alone is asked about.
test.each([
  { name: 'words that came back and were cleared', isPicture: false },
  { name: 'a picture that was put away', isPicture: true },
])('$name can be said again later: that is another message', async ({ isPicture }) => {
  const app = await startChatPage()
  const chat = await app.open()
  async function send() {
    if (!isPicture) return chat.write('在吗')
    app.pick(1)
    await chat.pickImages()
    // pickImages resolves before the upload is over; the picture has gone out only once the page
    // has settled.
    await app.settle()
  }
  await sendUnheard(app, send)
  if (isPicture) chat.dismissPendingSendRetry()
  else chat.typeText('')
  await send()
  expect([sendings(app), asked(app).length]).toEqual([2, 1])
})

// What stands in the field as the sending fails decides where the words return to: with an empty
// field they go there, with 新 in it they wait in the bar.
test.each([
  { name: 'from the field', next: '', send: 'submitComposer' },
  { name: 'by tapping the same suggestion', next: '', send: 'sendText' },
  { name: 'from the bar', next: '新', send: 'retryPendingSend' },
] as const)('what goes out again $name is the same message', async ({ next, send }) => {
  const app = await startChatPage()
  const chat = await app.open()
  await sendUnheard(app, () => {
    // The field changes after the sending has begun and before it fails, so the returning words
    // meet whatever next has put there.
    const sent = chat.sendText('看看财运')
    chat.typeText(next)
    return sent
  })
  // True without a second sending: the first one is found in the history, which can be read again,
  // and its answer is asked for.
  expect(await chat[send]('看看财运')).toBe(true)
  expect([app.offered(), sendings(app), asked(app)]).toEqual([[next, undefined], 1, ['看看财运']])
})

test('pictures that arrived unheard wait above the composer, and one tap has them answered', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.pick(1)
  chat.typeText('看手相')
  await sendUnheard(app, chat.pickImages)
  // Coming back isn't enough for pictures: tryOf yields nothing for a message with media, so find
  // passes it over, and it waits for the tap.
  chat.pageShown()
  await app.settle()
  expect(app.state()).toMatchObject({ composing: '看手相', pendingSendRetry: { media: 'images' } })
  expect(await chat.retryPendingSend()).toBe(true)
  expect([app.offered(), sendings(app), asked(app)]).toEqual([['', undefined], 1, ['看手相']])
})

test('one message at the server stands for one that was sent, also before the history is known', async () => {
  const app = await startChatPage()
  // Both tries are made before the page has seen any history, so it can't tell by then which
  // messages were there already.
  const release = app.server.hold('getConversationMessages')
  const chat = await app.open()
  await chat.write('在吗')
  // This one fails without arriving. The server has one 在吗 for two tries; the first accounts for
  // it, so the second has to come back.
  app.server.failOnce('sendConversationMessage', offline)
  const sent = chat.write('在吗')
  await app.settle()
  release()
  expect([await sent, app.offered()]).toEqual([false, ['在吗', undefined]])
})

test('words sent again right after a restart wait for the first try, which is still on its way', async () => {
  const before = await startChatPage()
  const chat = await before.open()
  const { api } = before.server
  const { sendConversationMessage } = api
  let arrive = () => {}
  // Holds the request back completely: the old app's promise stays open, and the server counts
  // nothing until arrive passes the kept arguments to the real function.
  api.sendConversationMessage = (...request) =>
    new Promise(() => {
      arrive = () => void sendConversationMessage(...request)
    })
  void chat.write('问')
  await before.settle()
  api.sendConversationMessage = sendConversationMessage

  const app = await startChatPage({ phone: before.phone })
  const again = await app.open()
  expect(app.offered()).toEqual(['问', undefined])
  const sent = again.submitComposer()
  await app.settle()
  // A second goes by with the first try still missing: the new app shows one bubble and sends
  // nothing. Once arrive has run, the next second is enough to find the message.
  app.clock.advance(1000)
  await app.settle()
  expect([sendings(app), again.page().messages.map(({ text }) => text)]).toEqual([0, ['问']])
  arrive()
  app.clock.advance(1000)
  expect(await sent).toBe(true)
  expect([sendings(app), app.texts(), asked(app)]).toEqual([1, ['问'], ['问']])
})

test('of two messages sent as the login ends, the one that arrived is answered after the next login', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const release = app.server.hold('sendConversationMessage')
  const sent = [chat.write('一'), chat.write('二')]
  await app.settle()
  // The login ends while the sendings are held, so both report false, although 一 does reach the
  // server. Hence 一 is only asked about later, and 二 is offered again.
  app.logout()
  release()
  expect(await Promise.all(sent)).toEqual([false, false])
  app.login.getState().setSession('human', 'token', 'refresh')
  await app.settle()
  expect([asked(app), app.offered()]).toEqual([['一'], ['二', undefined]])
  expect(await chat.submitComposer()).toBe(true)
  expect([sendings(app), app.texts(), asked(app)]).toEqual([2, ['一', '二'], ['一', '二']])
})

test.each([
  { name: 'after the next login', isOver: true },
  { name: 'with the new token', isOver: false },
])('a question whose answer is refused with the login gets it $name', async ({ isOver }) => {
  const app = await startChatPage()
  const chat = await app.open()
  await Promise.all([chat.write('一'), chat.write('二')])
  if (isOver) app.logout()
  // What the master says to the first one is no answer to the second.
  app.server.endRun('main', '答', { mid: 'user-1' })
  const refusal = new HttpError('http', 'HTTP 401', { status: 401 })
  // The 401 hits the second stream alone, so 二 is the one to be asked again, as the third stream.
  app.server.streams[1]?.onError(refusal)
  if (isOver) app.login.getState().setSession('human', 'token', 'refresh')
  else app.server.streams[0]?.onDone()
  await app.settle()
  app.clock.advance(5000)
  await app.settle()
  expect([asked(app), app.offered()]).toEqual([
    ['一', '二', '二'],
    ['', undefined],
  ])
  // A server that refuses it again and again isn't asked for ever.
  app.server.streams[2]?.onError(refusal)
  await app.settle()
  // Ten minutes pass, so that a repetition on a timer would show up as a fourth stream.
  app.clock.advance(600_000)
  await app.settle()
  expect(asked(app)).toHaveLength(3)
})

test.each([
  { name: 'the line', error: offline, answers: ['问', '问'] },
  { name: 'the server', error: new HttpError('http', 'HTTP 500', { status: 500 }), answers: ['问', '问'] },
  { name: 'a ban', error: new HttpError('http', 'HTTP 403', { status: 403 }), answers: ['问'] },
])(
  'an answer that fails for $name is asked for when the user is back: $answers',
  async ({ error, answers }) => {
    const app = await startChatPage()
    const chat = await app.open()
    await chat.write('问')
    app.server.streams[0]?.onError(error)
    await app.settle()
    expect(asked(app)).toEqual(['问'])
    // This turns an unanswered message into an unclear one, which find takes up again. After the
    // 403 even that leads to no second request.
    chat.pageShown()
    await app.settle()
    expect([asked(app), app.offered(), sendings(app)]).toEqual([answers, ['', undefined], 1])
  },
)

// The before step acts on the app that is about to end, the later step on the restarted one while
// it still waits. With neither, nobody answers and the question is asked twice.
test.each<{
  name: string
  answers: string[]
  before?: (app: ChatApp) => void
  later?: (app: ChatApp) => void
}>([
  { name: 'the master hasn’t begun', answers: ['问', '问'] },
  {
    name: 'he has begun',
    before: ({ server }) => server.streams[0]?.receive({ event: 'run_start', data: '{"runId":"run"}' }),
    answers: ['问'],
  },
  {
    name: 'he begins later',
    later: ({ server }) => server.setRuns(null, [{ runId: 'run', mid: 'user-1' }]),
    answers: ['问'],
  },
  { name: 'he answers later', later: ({ server }) => server.answerUnheard('main', '答'), answers: ['问'] },
])('when the app ends after a question was sent and $name, he is asked: $answers', async trouble => {
  const before = await startChatPage()
  const chat = await before.open()
  await chat.write('问')
  trouble.before?.(before)
  const app = await startChatPage({ phone: before.phone })
  await app.open()
  await app.settle()
  // The request for the answer may still be on its way.
  expect(asked(app)).toEqual(['问'])
  trouble.later?.(app)
  // finish sleeps until the earlier request can no longer be on its way, and looks for an answer
  // after that. The later step must therefore come before the clock moves.
  app.clock.advance(15_000)
  await app.settle()
  expect(asked(app).filter(Boolean)).toEqual(trouble.answers)
})

test('a question that may wait behind another answer is asked again only after that one', async () => {
  const before = await startChatPage()
  await (await before.open()).write('问')
  const app = await startChatPage({ phone: before.phone })
  // The server is busy with another message. As this question has a sentId, it may be queued
  // behind that run, so finish leaves it unclear instead of asking.
  app.server.setRuns(null, [{ runId: 'run', mid: 'earlier' }])
  await app.open()
  app.clock.advance(15_000)
  await app.settle()
  expect(asked(app).filter(Boolean)).toEqual(['问'])
  app.server.setRuns(null)
  app.server.streams.at(-1)?.onDone()
  app.clock.advance(5000)
  await app.settle()
  expect(asked(app).filter(Boolean)).toEqual(['问', '问'])
})

test('words found at the server as they are sent again are answered, though the app ends just then', async () => {
  const before = await startChatPage()
  const chat = await before.open()
  await sendUnheard(before, () => chat.write('问'))
  // The old app finds its words at the server and then hangs on this call, before it has asked for
  // the answer.
  before.server.hold('getInflightTurns')
  void chat.submitComposer()
  await before.settle()
  const app = await startChatPage({ phone: before.phone })
  // Only the old app waits for ever.
  app.server.hold('getInflightTurns')()
  await app.open()
  app.clock.advance(15_000)
  await app.settle()
  expect([asked(app), app.offered(), sendings(app)]).toEqual([['问'], ['', undefined], 1])
})

test('words that another tab has sent meanwhile are not answered twice', async () => {
  const first = await startChatPage()
  const chat = await first.open()
  await sendUnheard(first, () => chat.write('问'))
  const second = await startChatPage({ phone: first.phone })
  // Keeps the second tab from finding the message as it opens, so that both tabs offer the same
  // words.
  second.server.fail('getConversationMessages', offline)
  const again = await second.open()
  second.server.fail('getConversationMessages', null)
  expect([first.offered(), second.offered()]).toEqual(Array(2).fill(['问', undefined]))
  await chat.submitComposer()
  first.server.answerUnheard('main', '答')
  // By now the message is at the server with its answer, so this tab neither sends nor asks, and
  // just shows both.
  expect(await again.submitComposer()).toBe(true)
  expect([sendings(first), asked(first), second.texts()]).toEqual([1, ['问'], ['问', '答']])
})

test('what goes out again still says how it was meant', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  app.server.failOnce('sendConversationMessage', offline)
  await chat.launchSkill({ mode: 'bazi', subjectId: 'mother' })
  // The words leave the field like typed ones, so mode and subject can come only from the message
  // that was kept.
  expect(await chat.submitComposer()).toBe(true)
  expect(app.server.streams.at(-1)?.body.metadata).toMatchObject({
    ritualLaunchMode: 'bazi',
    subjectRef: { subjectId: 'mother' },
  })
})

test('a question about the own cast still is one when it is asked again', async () => {
  const app = await startChatPage()
  app.state().requestComposerPrefill('我今天如何？', 'home-sanjie')
  const chat = await app.open()
  await chat.submitComposer()
  app.server.streams[0]?.onError(offline)
  await app.settle()
  chat.pageShown()
  await app.settle()
  // The second request is made from the kept message and not from the field, and still has to
  // carry the same metadata.
  const metadata = { source: 'tavik-user-ui.chat', selfCastIntent: true }
  expect(app.server.streams.map(({ body }) => body.metadata)).toEqual([metadata, metadata])
})

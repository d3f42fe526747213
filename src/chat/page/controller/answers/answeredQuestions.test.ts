/*
 * Checks when a question whose answer got lost is asked again, and when it must not be because an
 * answer exists or can't be ruled out. The tests break the answer streams, let the page look again
 * through pageShown or a restart, and then count the questions among all the streams opened so
 * far. A replay of a run is a stream as well, and its first meta frame tells which question the
 * run answers.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

const offline = new HttpError('network', 'Failed to fetch')
/**
 * Replays carry no text and drop out of the list, so what remains are the requests that ask
 * something, repeats included.
 */
const asked = (app: ChatApp) => app.server.streams.flatMap(({ body }) => body.text ?? [])

/** The page asks for the answers, but the line is gone. */
async function askInVain(...questions: string[]) {
  const app = await startChatPage()
  const chat = await app.open()
  for (const question of questions) await chat.write(question)
  // The streams fail after all questions are out, so the server knows each question but none has
  // an answer.
  for (const stream of app.server.streams) stream.onError(offline)
  await app.settle()
  return { app, chat }
}

// The last question is user-3. A run that names user-2, or names no question, isn't its answer, so
// it is asked again. A run whose replay tells nothing counts as its answer, and it stays at one
// request.
test.each([
  { name: 'both have their answers', ended: [{ mid: 'user-2' }, { mid: 'user-3' }], isAsked: false },
  { name: 'only the first has one', ended: [{ mid: 'user-2' }], isAsked: true },
  { name: 'a report was written since', ended: [{ mid: 'user-2' }, {}], isAsked: true },
  { name: 'nobody tells what was answered', ended: [undefined], isAsked: false },
])(
  'the app ends after two questions below one that was never answered, and $name: the last is asked again, $isAsked',
  async ({ ended, isAsked }) => {
    const before = await startChatPage()
    before.server.remember('main', '旧问')
    const chat = await before.open()
    await chat.write('一')
    await chat.write('二')
    before.server.streams[0]?.receive({ event: 'run_start', data: '{"runId":"run"}' })
    for (const meta of ended) before.server.endRun('main', '答', meta)
    // A new app on the same phone, as after a restart. The list of streams still holds the two
    // earlier requests, so a repeat shows up as a third entry.
    const app = await startChatPage({ phone: before.phone })
    await app.open()
    app.clock.advance(15_000)
    await app.settle()
    expect(asked(app)).toEqual(isAsked ? ['一', '二', '二'] : ['一', '二'])
  },
)

test.each([
  { name: 'what the master works on', call: 'getInflightTurns' },
  { name: 'what was said', call: 'getConversationMessages' },
] as const)(
  'while the server doesn’t tell $name, nothing is asked again; later it is, once',
  async ({ call }) => {
    const { app, chat } = await askInVain('问')
    const { api } = app.server
    const answer = api[call] as (...request: unknown[]) => Promise<unknown>
    let looks = 0
    // The first look finds the question, the second whether it was answered.
    async function failSecond(...request: unknown[]) {
      looks += 1
      // This hits the check itself. Without the runs it gives up with null; without the history
      // the question's id isn't found, which gives null too. Null means that nothing may be asked.
      if (looks === 2) throw offline
      return answer(...request)
    }
    Object.assign(api, { [call]: failSecond })
    chat.pageShown()
    await app.settle()
    // Both looks belong to this one return to the page. The next return starts at the third look,
    // which goes through.
    expect([looks, asked(app)]).toEqual([2, ['问']])
    chat.pageShown()
    await app.settle()
    expect(asked(app)).toEqual(['问', '问'])
  },
)

test.each([
  { name: 'the line breaks again, and is asked later', error: offline, isAsked: true },
  {
    name: 'the server has forgotten it',
    error: new HttpError('http', 'HTTP 404', { status: 404 }),
    isAsked: false,
  },
])('a question isn’t asked again when $name', async ({ error, isAsked }) => {
  const { app, chat } = await askInVain('问')
  // An answer from a run whose question is unknown: the page has to open its replay to learn
  // whether it belongs to 问.
  app.server.answerUnheard('main', '写好了', 'run')
  chat.pageShown()
  await app.settle()
  // The newest stream is that replay. A broken line leaves the matter open for a later look, while
  // a 404 settles it as answered.
  app.server.streams.at(-1)?.onError(error)
  await app.settle()
  expect(asked(app)).toEqual(['问'])

  chat.pageShown()
  await app.settle()
  // Meta without a mid names another question than 问, so it may be asked again. After the 404 it
  // had already been counted as answered, and this changes nothing.
  app.server.streams.at(-1)?.receive({ event: 'message.meta', data: '{}' })
  await app.settle()
  expect(asked(app)).toEqual(isAsked ? ['问', '问'] : ['问'])
})

test('words that are found at the server as they are sent again wait, too, until it tells more', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  // The message reaches the server but the reply is lost, and with the history failing too the
  // page can't find out that it arrived.
  app.server.loseAnswer('sendConversationMessage')
  app.server.fail('getConversationMessages', offline)
  await chat.write('问')
  app.server.fail('getConversationMessages', null)
  app.server.fail('getInflightTurns', offline)
  expect(await chat.submitComposer()).toBe(true)
  await app.settle()
  // The words were found at the server, so they are shown once and the composer is empty. The
  // master isn't asked yet, since nobody can say whether he is already at work on them.
  expect([asked(app), app.texts(), app.offered()]).toEqual([[], ['问'], ['', undefined]])
  app.server.fail('getInflightTurns', null)
  app.clock.advance(5000)
  await app.settle()
  expect([asked(app), app.texts()]).toEqual([['问'], ['问']])
})

test('of several questions that got lost only the last is asked again', async () => {
  const { app, chat } = await askInVain('问', '问', '在吗')
  // The second return shows that the repeat isn't itself repeated.
  for (let returns = 0; returns < 2; returns++) {
    chat.pageShown()
    await app.settle()
  }
  expect(asked(app)).toEqual(['问', '问', '在吗', '在吗'])
})

test('who goes on to ask while the app still looks pays for no second answer', async () => {
  const { app, chat } = await askInVain('问')
  app.server.answerUnheard('main', '写好了', 'run')
  chat.pageShown()
  await app.settle()
  const look = app.server.streams.at(-1)
  // Said while the replay is still open. When the replay then turns out not to answer 问, a newer
  // question stands below it, and asking both would cost two answers.
  await chat.write('再问')
  look?.receive({ event: 'message.meta', data: '{}' })
  await app.settle()
  expect(asked(app)).toEqual(['问', '再问'])
})

test('the first question of a new conversation is answered, though its author leaves as it goes out again', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.startDraftConversation()
  app.server.failOnce('sendDraftMessage', offline, 2)
  await chat.write('新的事')
  // Holds up the check for a running answer, so that the user leaves in the middle of it.
  const answers = app.server.hold('getInflightTurns')
  const sent = chat.submitComposer()
  await app.settle()
  await chat.switchTo('main')
  answers()
  // The question still goes out once although its conversation is no longer shown; the check then
  // loads that conversation's history by itself. The texts are those of main, which is empty.
  expect([await sent, asked(app), app.texts()]).toEqual([true, ['新的事'], []])
})

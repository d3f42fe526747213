import { expect, test } from 'vitest'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { openedReportId } from '@/chat/engine/cards/ReportOpenKey.ts'
import { masterReply } from '@/chat/engine/testing/masterReply.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

/**
 * The texts count from 1, the oldest first, so a text tells its own position: of 120 messages, the
 * newest 40 begin with 第81句.
 */
const numbered = (count: number) => Array.from({ length: count }, (_, index) => `第${index + 1}句`)
const offline = () => new HttpError('network', 'Failed to fetch')
const historyRequests = (app: ChatApp) =>
  app.server.calls.filter(call => call === 'getConversationMessages').length

test('the newest messages are drawn first, older ones as the user nears them', async () => {
  const app = await startChatPage()
  app.server.remember('main', ...numbered(120))
  const chat = await app.open()
  const drawn = () => chat.page().messages.map(({ text }) => text)
  const scrollTo = async (fromTop: number) => {
    // The offset is negative because the list counts from its newest end, and the handler takes
    // the absolute value. For 900 from the top, scrollTop is -4100, and 5600 - 600 - 4100 gives
    // 900 again.
    chat.handleListScroll({ scrollTop: fromTop - 5000, scrollHeight: 5600, clientHeight: 600 } as Element)
    await app.settle()
  }
  app.clock.advance(1000)
  await app.settle()
  // Loaded and drawn are different amounts: two pages of 50 are in the store, but only the newest
  // 40 messages are in the page's list.
  expect([app.texts().length, drawn().length, drawn()[0]]).toEqual([100, 40, '第81句'])
  await scrollTo(900)
  await scrollTo(900)
  // No further request is needed to draw the 60 messages that were loaded already. They go in
  // front, so the message where the live part starts moves from index 0 to index 60.
  expect([historyRequests(app), drawn().length, chat.page().historyMarks.liveStartId]).toEqual([
    2,
    100,
    chat.page().messages[60]?.id,
  ])
  await scrollTo(900)
  await scrollTo(900)
  expect([historyRequests(app), drawn().length, drawn()[0]]).toEqual([3, 120, '第1句'])
  // Older messages are not news: loading them makes no sound and counts nothing as unread.
  expect([app.sounds, chat.page().unreadCount]).toEqual([[], 0])
})

test('whoever is quicker than the next page sees it as soon as it comes, or after another try', async () => {
  const app = await startChatPage()
  app.server.remember('main', ...numbered(170))
  const openFirstPage = app.server.hold('getConversationMessages')
  const chat = await app.open()
  openFirstPage()
  // The second hold has to be in place before `settle`, or the next page could arrive before the
  // user has scrolled.
  const openSecondPage = app.server.hold('getConversationMessages')
  await app.settle()
  const scrollToTop = async () => {
    chat.handleListScroll({ scrollTop: -5000, scrollHeight: 5600, clientHeight: 600 })
    await app.settle()
  }
  await scrollToTop()
  await scrollToTop()
  expect(chat.page()).toMatchObject({ isLoadingOlder: true, messages: { length: 50 } })
  openSecondPage()
  await app.settle()
  // The scrolls made during the wait are not lost: the page is drawn on arrival, without another
  // scroll.
  expect(chat.page()).toMatchObject({ isLoadingOlder: false, messages: { length: 100 } })

  chat.handleListScroll({ scrollTop: 0, scrollHeight: 5600, clientHeight: 600 })
  app.server.failOnce('getConversationMessages', offline())
  await scrollToTop()
  await scrollToTop()
  // Only one request is set to fail, so a second one sent straight away would have brought 150
  // messages. One toast and still 100 messages show that the next try has to wait until the clock
  // has moved on.
  expect([app.toasts, chat.page().messages.length]).toEqual([['历史消息加载失败'], 100])
  app.clock.advance(1000)
  await scrollToTop()
  expect(chat.page().messages).toHaveLength(150)
})

/** Scrolls up for as long as that brings older messages into sight. */
async function scrollToFirst(app: ChatApp, chat: Awaited<ReturnType<ChatApp['open']>>) {
  const drawn = () => chat.page().messages.map(({ text }) => text)
  // Each step goes up by 500, and each message that was added pushes the top away again by an
  // assumed 90. Ten new messages at the top put the reader at 900, so the loop ends only at 0 with
  // nothing added.
  for (let fromTop = 3000, added = 0; fromTop > 0 || added > 0; fromTop += added * 90) {
    const { length } = drawn()
    fromTop = Math.max(0, fromTop - 500)
    chat.handleListScroll({ scrollTop: fromTop - 99_000, scrollHeight: 99_600, clientHeight: 600 })
    await app.settle()
    added = drawn().length - length
  }
  return drawn()
}

test.each([
  { name: 'a little at a time', counts: [30, 30, 30, 30, 30], isAsking: false },
  { name: 'more than a page at once', counts: [60], isAsking: false },
  { name: 'several pages, and the user asks on before they are here', counts: [170], isAsking: true },
])('what was said on another phone stands in its order: $name', async ({ counts, isAsking }) => {
  const app = await startChatPage()
  const said = numbered(120)
  app.server.remember('main', ...said)
  const chat = await app.open()
  app.clock.advance(1000)
  await app.settle()
  for (const count of counts) {
    // The length so far goes into the text to keep the rounds apart: the first round starts with
    // 120后第1句, the second with 150后第1句. With equal texts a wrong order could go unnoticed.
    const more = numbered(count).map(text => `${said.length}后${text}`)
    said.push(...more)
    app.server.remember('main', ...more)
    if (isAsking) {
      await chat.write('新问')
      said.push('新问')
      // The id has to name the question just written, which is the last one in `said`: 120 + 170 +
      // 1 gives user-291. Without its last two events the answer is still unfinished while the gap
      // is filled.
      app.server.streams[0]?.receive(...masterReply(['先看'], { mid: `user-${said.length}` }).slice(0, -2))
    }
    chat.pageShown()
    await app.settle()
    await chat.fillGaps()
  }
  if (isAsking) said.push('先看')
  // Only the newest part need be drawn yet, so it is compared with an equally long tail. An empty
  // list can't pass, since `slice(-0)` returns everything.
  expect(chat.page().messages.map(({ text }) => text)).toEqual(said.slice(-chat.page().messages.length))
  expect(await scrollToFirst(app, chat)).toEqual(said)
})

test.each([
  { there: 8, here: 30 },
  { there: 8, here: 60 },
  { there: 60, here: 30 },
  { there: 8, here: 30, failures: 2 },
])('$there messages from another phone stand before $here questions asked here since', async counts => {
  const app = await startChatPage()
  const said = numbered(20)
  app.server.remember('main', ...said)
  const chat = await app.open()
  const told = numbered(counts.there).map(text => `那边${text}`)
  // The page isn't told of these. They are stored before the first question asked here, so they
  // belong between the 20 old messages and that question.
  app.server.remember('main', ...told)
  const asked = numbered(counts.here).map(text => `这边${text}`)
  for (const text of asked) {
    await chat.write(text)
    app.server.answerHeard('main', `答${text}`)
  }
  said.push(...told, ...asked.flatMap(text => [text, `答${text}`]))
  const { api } = app.server
  const { getConversationMessages } = api
  let failures = counts.failures ?? 0
  // The original is taken out first, as the wrapper would otherwise call itself. `failures` goes
  // down only for page 2: with 30 questions and 30 answers, a first page of 50 holds nothing from
  // the other phone, so the failure hits the page that does.
  api.getConversationMessages = async (workspaceId, conversationId, options) => {
    if (options?.page === 2 && failures-- > 0) throw offline()
    return getConversationMessages(workspaceId, conversationId, options)
  }
  await chat.fillGaps()
  // A failed request may be tried again only after some time, so each second is followed by a
  // chance for pending work to run; the `settle` after the loop serves the last second.
  for (let seconds = 0; seconds < 3; seconds += 1) {
    await app.settle()
    app.clock.advance(1000)
  }
  await app.settle()
  expect(app.texts()).toEqual(said.slice(-app.texts().length))
  expect(await scrollToFirst(app, chat)).toEqual(said)
})

test('where nothing was said elsewhere, the reader stays, and older pages are asked for once', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  const asked = numbered(60)
  for (const text of asked) {
    await chat.write(text)
    app.server.answerHeard('main', `答${text}`)
  }
  app.clock.advance(1000)
  let jumps = 0
  // Counts how often the page asks the list to go to its newest end. The reader is 4000 away from
  // it, so any such call would tear them from their place.
  chat.attachList({ scrollToNewest: () => void jumps++, idsBelow: () => [] })
  chat.handleListScroll({ scrollTop: -4000, scrollHeight: 9000, clientHeight: 600 })
  const requests = historyRequests(app)
  // The totals add up over both rounds. The 120 messages fill three pages, 50 + 50 + 20, which the
  // first round reads; the second round needs just one more request.
  for (const total of [3, 4]) {
    await chat.fillGaps()
    await app.settle()
    app.clock.advance(1000)
    expect([historyRequests(app) - requests, jumps]).toEqual([total, 0])
  }
  expect(app.texts()).toEqual(asked.flatMap(text => [text, `答${text}`]))
})

test('an answer that broke off before all that isn’t told again at the end', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  await chat.write('问')
  const reply = masterReply(['先看卦象。'])
  app.server.streams[0]?.receive(...reply.slice(0, -2))
  app.server.remember('main', ...numbered(120))
  chat.pageShown()
  // `answered` counts the streams that have had their turn, so each gets one outcome. Those met in
  // the first ten seconds fail, later ones deliver the whole answer, which by then is older than
  // the 120 messages stored after it.
  for (let seconds = 0, answered = 0; seconds < 60; seconds += 1) {
    for (const stream of app.server.streams.slice(answered)) {
      if (seconds < 10) stream.onError(offline())
      else stream.receive(...reply)
      answered += 1
    }
    app.clock.advance(1000)
    await app.settle()
  }
  expect(app.texts().at(-1)).toBe('第120句')
})

test('a message sent while the history loads stays, and the history comes before it', async () => {
  const app = await startChatPage()
  app.server.remember('main', '旧问', '旧答')
  const release = app.server.hold('getConversationMessages')
  const chat = await app.open()
  expect(chat.page().history).toBe('loading')
  await chat.write('新问')
  release()
  await app.settle()
  expect(app.texts()).toEqual(['旧问', '旧答', '新问'])
  expect(chat.page().history).toBe('ready')
})

test('history that comes after the user has left stays out of the next conversation', async () => {
  const app = await startChatPage()
  app.server.remember('main', '旧问')
  const release = app.server.hold('getConversationMessages')
  const chat = await app.open()
  chat.close()
  // The other conversation is opened before the held answer is released, so the late history finds
  // a page that now shows something else.
  await app.open({ ...app.place, conversationId: 'other' })
  release()
  await app.settle()
  expect(app.texts()).toEqual([])
})

test('an answer that came while nobody listened is there when the page is shown again', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  await chat.write('问')
  app.server.streams[0]?.onError(offline())
  app.server.remember('main', '半句', '答')
  chat.pageShown()
  await app.settle()
  expect(app.texts()).toEqual(['问', '半句', '答'])
})

test.each([2, 80])('an answer that is quicker than %i older messages keeps its place', async count => {
  const app = await startChatPage()
  // The question is stored after `count` others, so its id ends in `count + 1`: user-3 or user-81.
  // The run and the streamed answer both refer to it by that id.
  const mid = `user-${count + 1}`
  app.server.remember('main', ...numbered(count), '问')
  app.server.setRuns({ runId: 'run-1' }, [{ runId: 'run-1', mid }])
  const release = app.server.hold('getConversationMessages')
  await app.open()
  // While the history is held, no stream is opened at first; one is there once three seconds have
  // passed.
  expect(app.server.streams).toEqual([])
  app.clock.advance(3000)
  await app.settle()
  app.server.streams[0]?.receive(...masterReply(['先看卦象。'], { mid }).slice(0, -2))
  release()
  await app.settle()
  // One page holds 50 messages: the question and up to 49 before it. Of 80 these are 第32句 to 第80句;
  // of 2 it is both.
  expect(app.texts()).toEqual([...numbered(count).slice(-49), '问', '先看卦象。'])
})

test.each(['getConversationMessages', 'resolveMyLaoshiAvatar'] as const)(
  'without an answer to %s the page says so itself, and the history comes when it is shown again',
  async call => {
    const app = await startChatPage()
    app.server.remember('main', '旧问', '旧答')
    app.server.fail(call, offline())
    const ids = { ...app.place, conversationId: 'main' }
    const chat = await app.open(ids)
    // A failed first page shows in `history` and not as a toast, unlike a failed page of older
    // messages.
    expect([app.texts(), chat.page().history, app.toasts]).toEqual([[], 'failed', []])
    app.server.fail(call, null)
    chat.pageShown()
    await app.settle()
    expect(app.state().chat.messages.map(({ role }) => role)).toEqual(['user', 'avatar'])
    expect(chat.page().history).toBe('ready')
  },
)

test('a report that only the history tells of opens from what its ritual has left, and is awaited no more', async () => {
  const result = (id: string, content: object) =>
    ({ type: 'tool_result', tool_use_id: id, content: JSON.stringify(content) }) as const
  // `sourceArtifactId` ties a report to its ritual: `cast` is the hexagram's id and `name` that of
  // the name summary.
  const report = (type: string, sourceArtifactId: string) => ({
    deliverable: { skillName: `skill.${type}`, artifactId: `${type}-report`, sourceArtifactId, locked: true },
    reportRecap: {},
  })
  const hexagram = { artifact: { artifactId: 'cast', skillName: 'skill.liuyao', primary: {} } }
  const summary = { name: '林知远', benKey: '艮', bianKey: '巽', hexName: '风山渐' }
  const nameCast = { skillId: 'skill.ceming', ritualDone: true, artifactId: 'name', summary }

  const app = await startChatPage()
  app.server.answerUnheard('main', '先看卦', 'run-1', result('t1', hexagram), result('t2', nameCast))
  const chat = await app.open()
  for (const [id, serviceName] of [
    ['t3', 'liuyao-guashu'],
    ['t4', 'ceming-report'],
    ['t5', 'hepan-report'],
  ])
    app.state().applyStreamEvent({ type: 'tool_pending', id, serviceName, runId: `run-${id}` })
  const reportOf = ({ payload }: ChatCard) => openedReportId(payload)
  const opened = () =>
    Object.values(app.state().messageCards)
      .flat()
      .flatMap(card => reportOf(card) ?? [])
  // The hexagram has no report to open yet, while the name summary opens by its own artifact id.
  expect(opened()).toEqual(['name'])

  app.server.answerUnheard('main', '写好了', 'run-t3', result('t3', report('liuyao', 'cast')))
  app.server.answerUnheard('main', '写好了', 'run-t4', result('t4', report('ceming', 'name')))
  await chat.fillGaps()
  // Each ritual now leads to its report, and the summary's own `name` is gone. Only t5, for which
  // the history has no result, is still pending.
  expect(opened()).toEqual(['liuyao-report', 'ceming-report'])
  expect(Object.keys(app.state().pendingAsyncJobs)).toEqual(['t5'])

  // The next page may be older than the payment.
  app.state().markReportUnlocked('liuyao-report')
  await chat.fillGaps()
  const [cast] = Object.values(app.state().messageCards).flat()
  // The stored result still says `locked: true`, so this holds only if the merge keeps the
  // unlocked state that the page already knows.
  expect(cast?.payload).toMatchObject({ reportOpenKey: { locked: false } })
})

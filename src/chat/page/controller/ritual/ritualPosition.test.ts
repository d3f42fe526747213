/*
 * Plays the chat page against a pretended server and a clock moved by hand, to settle when a
 * launch may begin a ritual and when it has to give way to one that is going on or on its way. A
 * test sets what the server knows, refuses or holds back, opens a page by link or taps a tool, and
 * lets time pass. It then compares the ritual on show, the texts sent, the composer and the
 * toasts. The order of steps matters: what is set, tapped or typed before a held answer is
 * released decides how the waiting launch ends.
 */
import { expect, test } from 'vitest'
import { masterReply } from '@/chat/engine/testing/masterReply.ts'
import { RITUAL_PAYLOAD, ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'

const offline = () => new HttpError('network', 'Failed to fetch')
const LAUNCH = '我想起一卦。'
/**
 * Shown when another launch is still on its way. `FIRST_THINGS_FIRST` is for a ritual that has
 * been found and stands in the page, so the toast tells which of the two held the launch off.
 */
const BUSY = '老师还在回应,请稍等'
const FIRST_THINGS_FIRST = '上次的还没做完，做完或退出后再开始新的'

async function startApp() {
  const app = await startChatPage()
  const { server, clock, state, settle } = app
  return {
    ...app,
    // Null stands for no ritual on show, which keeps that apart from one at its end, whose cursor
    // is '__done__'.
    cursor: () => state().activeRitual?.cursor ?? null,
    asked: () => server.calls.filter(call => call === 'getActiveRitual').length,
    // Moves the clock in one leap and settles once afterwards. A test that needs work to finish
    // between two timers has to go in smaller steps.
    async pass(ms: number) {
      clock.advance(ms)
      await settle()
    },
  }
}

/** The words for a ritual are in the composer, since the server has said nothing for too long. */
async function openWithReturnedWords({ server, open, pass }: Awaited<ReturnType<typeof startApp>>) {
  // Fails before the page opens, so that its very first question is lost too and the launch has no
  // answer to go by.
  server.fail('getActiveRitual', offline())
  const chat = await open()
  // Not awaited: the launch stays open until the wait runs out, and the clock moves only in the
  // next line.
  void chat.launchSkill({ mode: 'gua' })
  await pass(10_000)
  // From here the server answers again, but the words stay in the composer until the test does
  // something with them.
  server.fail('getActiveRitual', null)
  return chat
}

test('a ritual under way is found, though the first question gets lost, and no launch ends it', async () => {
  const app = await startApp()
  app.server.setRitual(ritualSnapshot({ skillId: 'skill.ceming' }))
  app.server.failOnce('getActiveRitual', offline())
  await app.open({ intent: 'gua' })
  expect([app.cursor(), app.texts()]).toEqual([null, []])
  await app.pass(2000)
  expect([app.cursor(), app.texts(), app.toasts]).toEqual(['shake', [], [FIRST_THINGS_FIRST]])

  // Once it is over, what was asked for begins.
  app.server.setRitual(null)
  // The server's ritual is taken away first. Were it ended on the page alone, the next question
  // could find it again.
  app.state().endActiveRitual()
  await app.settle()
  // Nobody taps again: what begins now is the link's intent, kept since the page was opened.
  await app.pass(1500)
  expect(app.texts()).toEqual([LAUNCH])
})

test('a link begins once the ritual that stood there is over, though the server never told of that one', async () => {
  const app = await startApp()
  const ritual = ritualSnapshot({ skillId: 'skill.ceming' })
  app.server.setRitual(ritual)
  const before = await app.open()
  before.close()
  app.server.failOnce('getActiveRitual', offline())
  const chat = await app.open({ intent: 'gua' })
  await app.pass(10_000)
  // Ten seconds are enough to send a launch's words back to the composer, yet it is empty here:
  // with a ritual on show, the link keeps waiting for its end.
  expect([app.cursor(), app.texts(), app.state().composing]).toEqual(['shake', [], ''])
  chat.ritual.giveUp()
  await app.settle()
  await app.pass(1500)
  expect(app.texts()).toEqual([LAUNCH])
})

test('while the server says nothing, the words of a launch wait in the composer', async () => {
  const app = await startApp()
  const release = app.server.hold('getActiveRitual')
  await app.open({ intent: 'gua' })
  // Stops just short of the limit: at 9000 ms the composer is still empty, and 1000 ms more make
  // the 10 000 at which the words are handed back.
  await app.pass(9000)
  expect(app.state().composing).toBe('')
  await app.pass(1000)
  expect([app.state().composing, app.texts(), app.toasts]).toEqual([LAUNCH, [], ['网络不稳，请稍后再发']])
  // The intent leaves the address together with the handing back, so that opening this address
  // again can't launch beside the words in the composer.
  expect(app.addresses.at(-1)).not.toContain('intent')
  // The late answer alone sends the words and empties the composer; nobody submits them here.
  release()
  await app.settle()
  expect([app.state().composing, app.texts()]).toEqual(['', [LAUNCH]])
})

test('a tool that is tapped before the server has answered waits, and is asked for once', async () => {
  const app = await startApp()
  const release = app.server.hold('getActiveRitual')
  const chat = await app.open()
  const taps = (['gua', 'gua', 'bazi'] as const).map(mode => chat.launchSkill({ mode }))
  // The bubble stands in the chat at once, while `texts()`, what has gone out to the server, is
  // still empty. Two of the three taps are refused, but only one toast appears.
  expect(chat.page().messages.map(({ text }) => text)).toEqual([LAUNCH])
  expect([app.texts(), app.toasts]).toEqual([[], [BUSY]])
  release()
  expect(await Promise.all(taps)).toEqual([true, false, false])
  expect(app.texts()).toEqual([LAUNCH])
})

test('words for a ritual that came back stand there once while they wait, however often they are sent', async () => {
  const app = await startApp()
  const chat = await openWithReturnedWords(app)
  const release = app.server.hold('getActiveRitual')
  chat.pageShown()
  // Both submits come before the answer. The first one takes the words along and yields true, the
  // second finds them already waiting and yields false.
  const taps = [chat.submitComposer(), chat.submitComposer()]
  expect(chat.page().messages.map(({ text }) => text)).toEqual([LAUNCH])
  release()
  expect([await Promise.all(taps), app.texts()]).toEqual([[true, false], [LAUNCH]])
})

test('a tool that waits for the server begins nothing once its user has been on another chat page', async () => {
  const app = await startApp()
  const release = app.server.hold('getActiveRitual')
  const chat = await app.open()
  const tap = chat.launchSkill({ mode: 'gua' })
  const onTop = await app.open()
  release()
  await app.settle()
  onTop.close()
  chat.pageShown()
  await app.settle()
  expect([await tap, app.texts(), chat.page().messages]).toEqual([false, [], []])
  // The dropped tap leaves nothing behind that would hold off a new one on the same page.
  expect(await chat.launchSkill({ mode: 'gua' })).toBe(true)
})

test('a tool that is tapped right after coming back doesn’t end what was begun elsewhere meanwhile', async () => {
  const app = await startApp()
  const chat = await app.open()
  const answerFirst = app.server.hold('getActiveRitual')
  chat.pageShown()
  const answerSecond = app.server.hold('getActiveRitual')
  chat.pageShown()
  // Two questions are open at this tap. It has to wait for the later one: the first answer says
  // that there is no ritual, and going by it would send the launch.
  const launch = chat.launchSkill({ mode: 'ceming' })
  // It doesn't know of the ritual yet.
  answerFirst()
  await app.settle()
  app.server.setRitual(ritualSnapshot())
  answerSecond()
  expect([await launch, app.cursor(), app.texts()]).toEqual([false, 'shake', []])
  expect(app.toasts).toEqual([FIRST_THINGS_FIRST])
})

test('an exit that the server didn’t hear of goes out again, and the ritual stays closed', async () => {
  const app = await startApp()
  app.server.setRitual(ritualSnapshot())
  const chat = await app.open()
  app.server.failOnce('abortRitual', offline())
  chat.ritual.giveUp()
  await app.settle()
  chat.pageShown()
  await app.settle()
  expect(app.cursor()).toBeNull()
  // Counts attempts, so the failed one is among them: one that got lost and one sent again make 2.
  expect(app.server.calls.filter(call => call === 'abortRitual')).toHaveLength(2)
})

test('the app in front asks for a ritual only while none is shown', async () => {
  const app = await startApp()
  const chat = await app.open()
  // The opening asks once. Coming back without a ritual on show makes it 2, and coming back with
  // one leaves it at 2.
  expect(app.asked()).toBe(1)
  app.server.setRitual(ritualSnapshot())
  chat.pageShown()
  await app.settle()
  expect([app.cursor(), app.asked()]).toEqual(['shake', 2])
  chat.pageShown()
  await app.settle()
  expect(app.asked()).toBe(2)
})

test('nobody asks about a ritual that plays its end', async () => {
  const app = await startApp()
  const chat = await app.open()
  // Put into the page alone: the server has no ritual, so a question now would be answered with
  // none while the end is still playing.
  app.state().setActiveRitual(ritualSnapshot({ status: 'completed', cursor: '__done__' }))
  chat.pageShown()
  await app.settle()
  expect([app.cursor(), app.asked()]).toEqual(['__done__', 1])
})

test('a ritual that began while the stream was broken is found by its replay', async () => {
  const app = await startApp()
  const chat = await app.open()
  await chat.write('起一卦')
  const [live] = app.server.streams
  const [start, ...rest] = masterReply(['好。'], { mid: 'user-1', runId: 'run-1' })
  if (!start) throw new Error('no reply')
  // The reply is broken off after its start and two more events, so the page has a run to pick up
  // again.
  live?.receive(start, ...rest.slice(0, 2))
  live?.onError(offline())
  app.server.setRitual(ritualSnapshot())
  const request = { toolId: 'ritual.fullscreen', runId: 'run-1', requestPayload: RITUAL_PAYLOAD }
  app.server.streams.at(-1)?.receive({ event: 'message.interactive_request', data: JSON.stringify(request) })
  await app.settle()
  expect(app.cursor()).toBe('shake')
})

test('a ritual that began as the line broke is found, and the next tap begins no other', async () => {
  const app = await startApp()
  const chat = await app.open()
  await chat.launchSkill({ mode: 'gua' })
  // Its run has ended by the time that the page looks for it.
  app.server.setRitual(ritualSnapshot())
  // Held before the line breaks, so that the tap falls into the time when the page doesn't know
  // yet whether its ritual has begun.
  const release = app.server.hold('getActiveRitual')
  app.server.streams[0]?.onError(offline())
  const tap = chat.launchSkill({ mode: 'gua' })
  release()
  expect([await tap, app.cursor(), app.texts()]).toEqual([false, 'shake', [LAUNCH]])
})

/**
 * A run that may still bring a ritual. While the server lists it, a new launch waits; one with
 * `isLandingRun` false doesn't hold a launch off.
 */
const landing = { runId: 'run-1', isReportRun: false, isLandingRun: true }
/**
 * Counts streams that carry a text, plain messages too, but not those that merely follow a run.
 */
const launches = ({ server }: Awaited<ReturnType<typeof startApp>>) =>
  server.streams.filter(({ body }) => 'text' in body)

test('from the tap until the master’s first word, no tool begins another ritual', async () => {
  const app = await startApp()
  const chat = await app.open()
  const release = app.server.hold('sendConversationMessage')
  const first = chat.launchSkill({ mode: 'gua' })
  await app.settle()
  expect(await chat.launchSkill({ mode: 'zeshi' })).toBe(false)
  release()
  await first
  for (const mode of ['gua', 'bazi'] as const) expect(await chat.launchSkill({ mode })).toBe(false)
  await app.pass(30_000)
  // Thirty seconds are well within the 150 000 ms after which `isLaunchTooOld` lets go of a
  // launch, so the first still counts as on its way.
  expect(await chat.launchSkill({ mode: 'gua' })).toBe(false)
  expect([app.texts(), app.toasts]).toEqual([[LAUNCH], [BUSY, BUSY, BUSY, BUSY]])
  // Nothing else waits for it.
  expect(await chat.write('在吗')).toBe(true)

  // The line tells nothing, but the server does.
  app.server.setRitual(ritualSnapshot())
  await chat.launchSkill({ mode: 'gua' })
  await app.settle()
  // The two streams are the first launch and the plain message; the last tap has added none, but
  // has brought the server's ritual into view.
  expect([app.cursor(), launches(app)]).toEqual(['shake', [expect.anything(), expect.anything()]])
})

test('after a line that broke, a tap begins a ritual only once the first one can’t come any more', async () => {
  const app = await startApp()
  const chat = await app.open()
  await chat.launchSkill({ mode: 'gua' })
  app.server.setRuns(null, [landing])
  app.server.streams[0]?.onError(offline())
  await app.settle()
  // Unlike a tap during an unbroken launch, which is refused at once, this one stays open until
  // the landing run is gone.
  const tap = chat.launchSkill({ mode: 'gua' })
  await app.settle()
  expect(launches(app)).toHaveLength(1)
  app.server.setRuns(null)
  await app.pass(2000)
  expect(await tap).toBe(true)
  expect(launches(app)).toHaveLength(2)
})

test('an answer that only waits for its report holds no tool off', async () => {
  const app = await startApp()
  const chat = await app.open()
  await chat.launchSkill({ mode: 'gua' })
  const report = { id: 'job', serviceName: 'mingshu-report', runId: 'ordered' }
  app.server.streams[0]?.receive({ event: 'message.tool_pending', data: JSON.stringify(report) })
  app.server.setRuns(null, [{ runId: 'ordered', isReportRun: false, isLandingRun: false }])
  app.server.streams[0]?.onError(offline())
  await app.settle()
  expect(await chat.launchSkill({ mode: 'gua' })).toBe(true)
})

test.each(['the page is opened anew', 'the app starts anew'])(
  'a link that is opened again before its ritual has begun begins no other, though %s',
  async way => {
    const before = await startApp()
    const first = await before.open({ intent: 'gua' })
    expect(launches(before)).toHaveLength(1)
    first.close()
    const isRestart = way === 'the app starts anew'
    // After a restart, `cursor` and `pass` from `startApp` still belong to the app they were made
    // with. That is why this test reads `state()` and moves `clock` itself.
    const app = isRestart
      ? { ...(await startApp()), ...(await startChatPage({ phone: before.phone })) }
      : before
    for (const call of ['getActiveRun', 'getInflightTurns'] as const) app.server.fail(call, offline())
    await app.open({ intent: 'gua' })
    app.clock.advance(10_000)
    await app.settle()
    // The same outage hands a fresh link's words back after ten seconds. Here they stay away,
    // since this ritual has already been asked for.
    expect(app.state().composing).toBe('')
    for (const call of ['getActiveRun', 'getInflightTurns'] as const) app.server.fail(call, null)
    app.clock.advance(4000)
    await app.settle()
    app.server.setRitual(ritualSnapshot())
    app.clock.advance(4000)
    await app.settle()
    expect([app.state().activeRitual?.cursor, launches(before)]).toEqual(['shake', [expect.anything()]])
  },
)

test('while the server doesn’t say what the master works on, a link begins nothing', async () => {
  const app = await startApp()
  for (const call of ['getActiveRun', 'getInflightTurns'] as const) app.server.fail(call, offline())
  await app.open({ intent: 'gua' })
  await app.pass(10_000)
  expect([app.state().composing, launches(app)]).toEqual([LAUNCH, []])
})

test('after an outage one tap begins the ritual; while it lasts, the words wait in the composer', async () => {
  const app = await startApp()
  for (const call of ['getActiveRitual', 'getInflightTurns'] as const) app.server.fail(call, offline())
  const chat = await app.open()
  await app.pass(10_000)
  const tap = chat.launchSkill({ mode: 'gua' })
  await app.pass(10_000)
  expect([await tap, app.state().composing]).toEqual([false, LAUNCH])
  for (const call of ['getActiveRitual', 'getInflightTurns'] as const) app.server.fail(call, null)
  expect(await chat.launchSkill({ mode: 'gua' })).toBe(true)
  expect([app.texts(), app.state().composing]).toEqual([[LAUNCH], ''])
})

test('words for a ritual that came back begin none beside the one that had begun after all', async () => {
  const app = await startApp()
  const chat = await app.open()
  await chat.launchSkill({ mode: 'gua' })
  for (const call of ['getActiveRitual', 'getInflightTurns'] as const) app.server.fail(call, offline())
  app.server.streams[0]?.onError(offline())
  const tap = chat.launchSkill({ mode: 'gua' })
  await app.pass(10_000)
  expect([await tap, app.state().composing]).toEqual([false, LAUNCH])

  app.server.setRitual(ritualSnapshot())
  for (const call of ['getActiveRitual', 'getInflightTurns'] as const) app.server.fail(call, null)
  // False although the composer ends up empty: the words were dropped for the ritual that was
  // found, not sent.
  expect(await chat.submitComposer()).toBe(false)
  expect([app.cursor(), app.state().composing, launches(app)]).toEqual(['shake', '', [expect.anything()]])
})

// Words that were submitted come before the later tap, so 'gua' begins. The link's words merely
// lie in the composer, so the tapped 'bazi' does.
test.each([
  { name: 'a link', query: { intent: 'gua' }, begun: 'bazi' },
  { name: 'returned words', query: {}, begun: 'gua' },
])('of $name and a tool that wait for the server, one begins', async ({ name, query, begun }) => {
  const app = await startApp()
  app.server.fail('getActiveRitual', offline())
  const chat = await app.open(query)
  if (name === 'returned words') void chat.launchSkill({ mode: 'gua' })
  await app.pass(10_000)
  expect(app.state().composing).toBe(LAUNCH)
  app.server.fail('getActiveRitual', null)
  const release = app.server.hold('getActiveRitual')
  if (name === 'returned words') void chat.submitComposer()
  void chat.launchSkill({ mode: 'bazi' })
  release()
  await app.settle()
  await app.pass(2000)
  expect(launches(app)).toMatchObject([{ body: { metadata: { ritualLaunchMode: begun } } }])
})

test.each([
  { name: 'answers', isSilent: false },
  { name: 'stays silent', isSilent: true },
])(
  'what is typed while returned words wait for a server that $name isn’t sent instead',
  async ({ isSilent }) => {
    const app = await startApp()
    const chat = await openWithReturnedWords(app)
    const release = app.server.hold('getActiveRitual')
    chat.pageShown()
    const sent = chat.submitComposer()
    chat.typeText('老师，我其实')
    if (isSilent) app.clock.advance(10_000)
    else release()
    expect([await sent, app.state().composing, app.texts()]).toEqual([false, '老师，我其实', []])
  },
)

test('while nobody can say whether a ritual has begun, its words go out by no way', async () => {
  const app = await startApp()
  const chat = await app.open()
  await chat.launchSkill({ mode: 'gua' })
  app.server.fail('getActiveRitual', offline())
  app.server.streams[0]?.onError(offline())
  const tap = chat.launchSkill({ mode: 'gua' })
  await app.pass(10_000)
  await tap
  const byHand = chat.submitComposer()
  await app.pass(10_000)
  expect([await byHand, app.state().composing, launches(app)]).toEqual([false, LAUNCH, [expect.anything()]])
})

/** The app ends as a ritual is asked for in another conversation than the one that it opens next. */
async function restartDuringLaunchElsewhere() {
  const before = await startApp()
  const first = await before.open({
    conversationId: 'other',
    workspaceId: 'workspace',
    agentInstanceId: 'master',
  })
  // Never released: the request has gone out, but the app ends without hearing of it.
  before.server.hold('sendConversationMessage')
  void first.launchSkill({ mode: 'gua' })
  await before.settle()
  return startChatPage({ phone: before.phone })
}

test('a ritual that the app’s end cut off in another conversation holds nothing off for long', async () => {
  const app = await restartDuringLaunchElsewhere()
  const chat = await app.open()
  const tap = () => {
    void chat.launchSkill({ mode: 'bazi' })
    return app.settle()
  }
  await tap()
  expect(app.toasts).toEqual([BUSY])
  // Far below the 150 000 ms of `isLaunchTooOld`: for a try from before the restart,
  // `isLaunchOnItsWay` goes by `strayMs` instead.
  app.clock.advance(15_000)
  await tap()
  expect(app.server.calls.filter(call => call === 'sendConversationMessage')).toHaveLength(2)
})

test('a link begins by itself once such a ritual can’t come any more', async () => {
  const app = await restartDuringLaunchElsewhere()
  await app.open({ intent: 'bazi' })
  const pass = async (ms: number) => {
    for (let passed = 0; passed < ms; passed += 500) {
      app.clock.advance(500)
      await app.settle()
    }
    return app.server.calls.filter(call => call === 'sendConversationMessage').length
  }
  // The elements are awaited in turn, so the second is read at 17 000 ms. The count includes the
  // call from before the restart: 1 is that one alone, 2 adds the link's.
  expect([await pass(14_000), await pass(3000)]).toEqual([1, 2])
})

test('a ritual that the server works on is followed to its end', async () => {
  const app = await startApp()
  const computing = { cursor: 'compute_hexagram', current: { kind: 'compute', stepId: 'compute_hexagram' } }
  app.server.setRitual(ritualSnapshot(computing))
  await app.open()
  await app.pass(3000)
  expect(app.cursor()).toBe('compute_hexagram')
  app.server.failOnce('getActiveRitual', offline())
  await app.pass(3000)
  // For a ritual that was being computed, the server's null means that it is finished, so the page
  // goes to '__done__' rather than closing it.
  app.server.setRitual(null)
  await app.pass(2000)
  expect(app.cursor()).toBe('__done__')
})

test('a ritual is followed although the server is slow to hear that the one before was left', async () => {
  const app = await startApp()
  app.server.setRitual(ritualSnapshot())
  const chat = await app.open()
  // Never released, so the exit stays open to the end. It must not keep the page from following
  // the next ritual, which has a `runId` of its own.
  app.server.hold('abortRitual')
  chat.ritual.giveUp()
  const computing = ritualSnapshot({
    runId: 'ritual-2',
    current: { kind: 'compute', stepId: 'compute_hexagram' },
  })
  app.server.setRitual(computing)
  app.state().setActiveRitual(computing)
  await app.pass(3000)
  app.server.setRitual(null)
  await app.pass(3000)
  expect(app.cursor()).toBe('__done__')
})

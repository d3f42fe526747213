/*
 * Follows the report of a ritual from the ritual's last answer until the chat learns what became
 * of it, or stops looking. The tests first bring a page to that point, then let seconds pass while
 * the fake server gets a card, a plain word, a running turn or nothing. What they check is whether
 * the ritual's room closes, which cards and texts appear, and how long the server is still asked.
 */
import { expect, test } from 'vitest'
import { frame, masterReply } from '@/chat/engine/testing/masterReply.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

/**
 * The skill name must be that of the photo reading, because a card counts as the awaited report
 * only when its kind leads to the same skill.
 */
const DELIVERABLE = { skillName: 'skill.guanxiang', artifactId: 'a1', reportId: 'r1' }
const REPORT = {
  type: 'tool_result',
  tool_use_id: 't1',
  content: JSON.stringify({ deliverable: DELIVERABLE }),
} as const
/**
 * The landing run is the one whose answer endRitual puts into the history. The search for an
 * outcome starts at that message, and without it nothing later would count.
 */
const PHOTOS_READ = {
  skillId: 'skill.guanxiang',
  cursor: 'submit',
  current: { kind: 'compute', stepId: 'submit' },
  landingRunId: 'run-1',
}

/** A ritual has come to its last answer; nobody has heard of its report. */
async function endRitual() {
  const app = await startChatPage()
  app.server.remember('main', '看看面相')
  app.server.answerUnheard('main', '好。', 'run-1')
  const page = await app.open()
  // There is no report run in this snapshot, so the report is noted as awaited; one with a report
  // run would be taken off the list instead.
  app.state().setActiveRitual(ritualSnapshot(PHOTOS_READ))
  await app.settle()
  return { ...app, page }
}

/**
 * Goes in steps of one second and settles after each, so that requests started by one timer are
 * answered before the next timer runs.
 */
async function pass(app: ChatApp, seconds: number) {
  const ended = new Set<object>()
  for (let i = 0; i < seconds; i += 1) {
    app.clock.advance(1000)
    await app.settle()
    for (const stream of app.server.streams) {
      // The runs that began the rituals have nothing more to tell.
      if (!ended.has(stream) && /run-[01]/.test(stream.url)) stream.onDone()
      // Each stream is looked at once, so none is ended twice. Those of other runs, such as run-2
      // or run-m, stay open for the test to feed.
      ended.add(stream)
    }
  }
}

test.each([
  { name: 'its card', blocks: [REPORT], kinds: ['guanxiang'] },
  { name: 'the word that there is none', blocks: [], kinds: [] },
])('$name is found in the history, and closes the room of a photo reading', async ({ blocks, kinds }) => {
  const app = await endRitual()
  const isOpen = () => app.state().activeRitual !== null
  await pass(app, 20)
  expect(isOpen()).toBe(true)
  // With the card the report is there. Without it, a later run in which the master speaks unasked
  // means that none will come, and either closes the room.
  app.server.answerUnheard('main', '好了', 'run-2', ...blocks)
  await pass(app, 20)
  expect([isOpen(), app.texts().at(-1)]).toEqual([false, '好了'])
  const cards = Object.values(app.state().messageCards).flat()
  expect(cards.map(({ kind }) => kind)).toEqual(kinds)
  const { length } = app.server.calls
  await pass(app, 200)
  // Once the outcome is known nothing is awaited any more, so 200 further seconds must not cost a
  // single request.
  expect(app.server.calls).toHaveLength(length)
})

test.each([
  { name: 'is finished', ok: true, says: '合盘报告写好了。' },
  { name: 'fails', ok: false, says: '这份报告这次没能写成。' },
])(
  'the room of a photo reading stays open while another report $name, until its own is there',
  async result => {
    const app = await startChatPage()
    app.server.remember('main', '合个盘')
    app.server.answerUnheard('main', '好。', 'run-0')
    app.server.remember('main', '看看面相')
    app.server.answerUnheard('main', '好。', 'run-1')
    await app.open()
    // This ritual already names its report run, so it isn't awaited; run-m is known to write a
    // report of its own.
    const match = { skillId: 'skill.hepan', status: 'completed', landingRunId: 'run-0', reportRunId: 'run-m' }
    app.state().setActiveRitual(ritualSnapshot(match))
    app.state().endActiveRitual()
    app.state().setActiveRitual(ritualSnapshot({ ...PHOTOS_READ, runId: 'ritual-2' }))
    const isOpen = () => app.state().activeRitual !== null
    await pass(app, 3)

    const [begin, meta, start, ...words] = masterReply([result.says], { runId: 'run-m', mid: '' })
    if (!begin || !meta || !start) throw new Error('no reply')
    const data = { deliverable: { skillName: 'skill.hepan', artifactId: 'm1' } }
    const written = frame('message.tool_result', { id: 't0', runId: 'run-m', ok: result.ok, data })
    const stream = app.server.streams.find(({ url }) => url.includes('run-m'))
    // Stops in the middle of the words, so the run is still active and nothing may be concluded
    // about the photo report yet.
    stream?.receive(begin, meta, start, written, ...words.slice(0, 2))
    await pass(app, 3)
    expect(isOpen()).toBe(true)
    stream?.receive(...words.slice(2))
    stream?.onDone()
    // The failed report leaves words without a card, which would look like the word that there is
    // none. They come from a known report run, so they must not close the room.
    app.server.answerUnheard('main', result.says, 'run-m')
    await pass(app, 20)
    expect([isOpen(), app.texts().at(-1)]).toEqual([true, result.says])

    app.server.answerUnheard('main', '好了', 'run-2', REPORT)
    await pass(app, 20)
    const cards = Object.values(app.state().messageCards).flat()
    expect([isOpen(), cards.some(({ kind }) => kind === 'guanxiang')]).toEqual([false, true])
  },
)

test('a report that begins to be written after the user has left the room is listened to', async () => {
  const app = await endRitual()
  // Leaving the room doesn't take the report off the list. The turn below is recognised by its
  // paired landing run, run-1.
  app.state().endActiveRitual()
  await pass(app, 20)
  app.server.setRuns(null, [{ runId: 'run-2', isReportRun: true, pairedLandingRunId: 'run-1' }])
  await pass(app, 20)
  expect(app.server.streams.at(-1)?.url).toContain('run-2')
})

test('a report that never comes is looked for some minutes', async () => {
  const app = await endRitual()
  await pass(app, 150)
  const { length } = app.server.calls
  await pass(app, 150)
  // The page still asks between 150 and 300 seconds but no longer after that, although the note
  // itself is kept for half an hour.
  expect(app.server.calls.length).toBeGreaterThan(length)
  const all = app.server.calls.length
  await pass(app, 300)
  expect(app.server.calls).toHaveLength(all)
})

// The note lasts 30 minutes, so one minute finds the card and 31 don't. It belongs to the person
// who was signed in, which is why ben doesn't get it. A question in between must not end the wait:
// the answer to it says nothing about the report.
test.each([
  { name: 'after a restart', isFound: true, waitMinutes: 1 },
  {
    name: 'after a restart, though something else was asked',
    isFound: true,
    waitMinutes: 1,
    question: '在吗',
  },
  { name: 'not after half an hour', isFound: false, waitMinutes: 31 },
  { name: 'after the login ran out', isFound: true, waitMinutes: 1, isLoginOver: true },
  { name: 'not to another person', isFound: false, waitMinutes: 1, person: 'ben' },
])('the card comes by itself $name', async ({ isFound, waitMinutes, question, isLoginOver, person }) => {
  const before = await endRitual()
  if (isLoginOver) before.logout()
  else before.page.close()
  // The new app starts on the same phone, so what the first one stored there is all that it knows
  // of the awaited report.
  const app = await startChatPage({ phone: before.phone })
  if (person) app.login.getState().setSession(person, 'token', 'refresh')
  app.clock.advance(waitMinutes * 60_000)
  await app.open()
  if (question) {
    app.server.remember('main', question)
    app.server.answerUnheard('main', '在。', 'run-3')
  }
  await pass(app, 20)
  app.server.answerUnheard('main', '写好了', 'run-2', REPORT)
  await pass(app, 20)
  expect(app.texts().includes('写好了')).toBe(isFound)
})

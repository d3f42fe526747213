/*
 * Sends tool calls, tool results, job announcements and interactive requests through the chat
 * store and checks which cards, jobs, rituals and questions come of them. The helpers build frames
 * around one short answer: an opening of three frames, then the message and the end of its run.
 * Tests put a tool frame at a chosen point between these, because where a card lands depends on
 * whether its message has started, is shown or belongs to a ritual. Many cases then tell the same
 * frames again, which must neither double a card nor reopen what was answered.
 */
import { expect, test } from 'vitest'
import { openedReportId, reportOpenKeyFromPayload } from '../cards/ReportOpenKey.ts'
import { reportRecapCard } from '../cards/reportRecapCard.ts'
import { parseRitualFullscreen } from '../ritual/RitualSnapshot.ts'
import { frame, masterReply, singleReply } from '../testing/masterReply.ts'
import { startChat } from '../testing/startChat.ts'

const runId = 'run-1'
/**
 * The last frame of the reply is cut off. What remains in rest begins with the start of the
 * message and finishes with the frame that ends the run.
 */
const [negotiated, meta, runStart, ...rest] = masterReply(['先看卦象。']).slice(0, -1)
/**
 * An element taken from an array may be undefined for the type checker; the filter narrows the
 * three so that they can be spread into receive.
 */
const opening = [negotiated, meta, runStart].filter(frame => frame !== undefined)

const toolResult = (id: string, data: object) => frame('message.tool_result', { id, ok: true, data, runId })
/**
 * Without a skillName the result is treated as a 'mingshu' report, the kind that a chart can open.
 */
const report = (skillName: string | undefined, fields: object = {}) => ({
  deliverable: { skillName, artifactId: 'report', subjectId: 's1' },
  ...fields,
})
/**
 * Serves both as the chart of a tool and as the reportRecap of a report, so the two have the same
 * pillars.
 */
const chart = { year: { gan: '甲', zhi: '子' }, day: { gan: '丙', zhi: '寅' }, dayMaster: '丙' }
const chartResult = { artifact: { artifactId: 'chart', chart } }

test('a tool shows what it does and what came of it', () => {
  const chat = startChat()
  chat.receive(
    ...opening,
    frame('message.tool_call', { id: 't', name: 'memory.search', args: { q: '旧事' }, runId }),
  )
  const card = () => chat.state().inlineCards.find(({ id }) => id === 't')
  // No message has started yet, so the card is anchored to the id of the run.
  expect(card()).toMatchObject({
    kind: 'tool',
    status: 'running',
    payload: { q: '旧事' },
    anchorMessageId: 'run-1',
  })
  chat.receive(frame('message.tool_result', { id: 't', ok: false, error: '超时', runId }))
  expect(card()).toMatchObject({ status: 'error', description: '超时', toolName: 'memory.search' })
  // A skipped call takes its card away, even one that already shows an error.
  chat.receive(toolResult('t', { status: 'skipped' }))
  expect(card()).toBeUndefined()
})

test('a chart goes below the message that speaks of it, and opens its report', () => {
  const chat = startChat()
  // The chart arrives before its message starts and has to move below 'run-1:0' once that appears.
  chat.receive(...opening, toolResult('t1', chartResult), ...rest)
  chat.advance(5000)
  expect(chat.cardsOf('run-1:0')).toEqual(['bazi-chart-t1'])

  const next = masterReply(['报告好了。'], { runId: 'run-2' })
  // The report belongs to run-2 while the chart hangs on a message of run-1, so the run can't join
  // them. The recap repeats the chart's pillars, and deliverReport passes these on with the link.
  chat.receive(
    ...next.slice(0, 3),
    toolResult('t2', report(undefined, { reportRecap: chart, followupQuestions: [] })),
  )
  const [card] = chat.state().messageCards['run-1:0'] ?? []
  expect(card?.payload).toMatchObject({ reportOpenKey: { artifactId: 'report' }, sourceToolCallId: 't2' })
})

test('a chart goes below an answer in a single message too', () => {
  const chat = startChat()
  const frames = singleReply(['先看', '四柱。'])
  chat.receive(...frames.slice(0, 3), toolResult('t1', chartResult), ...frames.slice(3))
  // An answer in a single message uses the run id as its message id, hence 'run-1' without a
  // number behind it.
  expect(chat.cardsOf('run-1')).toEqual(['bazi-chart-t1'])
})

test('a chart stays with its message when a replay brings it again', () => {
  const chat = startChat()
  const messages = masterReply(['先看四柱。', '再看大运。']).slice(3)
  const frames = [...opening, toolResult('t1', chartResult), ...messages]
  // Three opening frames, the chart and four frames of the first message make 8, so the break
  // comes just before the second message starts.
  chat.receive(...frames.slice(0, 8))
  chat.replay(...frames)
  chat.advance(5000)
  expect([chat.cardsOf('run-1:0'), chat.cardsOf('run-1:1')]).toEqual([['bazi-chart-t1'], []])
})

test('a report without a card of its own gets one recap, however often it is delivered', () => {
  const chat = startChat()
  const result = report('skill.hepan', { reportRecap: { aName: '甲' } })
  // Three tool calls deliver the same artifactId. Cards are compared by identity, so the first
  // delivery wins and both remaining ids contain t1.
  chat.receive(...opening, ...['t1', 't2', 't3'].map(id => toolResult(id, result)), ...rest)
  chat.advance(5000)
  const cards = Object.values(chat.state().messageCards).flat()
  expect(cards.map(({ id }) => id)).toEqual(['hepan-t1', 'hepan-recap-t1-report'])
})

test('a report below a message that never appeared can still be shown', () => {
  const chat = startChat()
  const [begin, ...others] = rest
  if (!begin) throw new Error('frames are missing')
  const result = report('skill.hepan', { reportRecap: { aName: '甲' } })
  // The report hangs on a message that has started but isn't shown. The interruption drops both,
  // and no trace may remain that makes the replay take the report for one already placed.
  chat.receive(...opening, begin, toolResult('t1', result), frame('interrupted', { runId }))
  expect(chat.state().messageCards).toEqual({})
  chat.replay(...opening, begin, toolResult('t1', result), ...others)
  chat.advance(5000)
  expect(chat.cardsOf('run-1:0')).toEqual(['hepan-t1', 'hepan-recap-t1-report'])
})

test('a second report of the same run has a recap of its own', () => {
  const chat = startChat()
  const hepan = (artifactId: string) => ({
    deliverable: { skillName: 'skill.hepan', artifactId },
    reportRecap: { aName: artifactId },
  })
  // Kind and run are the same for both; only the artifactId, 'a' or 'b', keeps the second report
  // from counting as a repetition.
  chat.receive(...opening, toolResult('t1', hepan('a')), toolResult('t2', hepan('b')), ...rest)
  chat.advance(5000)
  const opened = Object.values(chat.state().messageCards)
    .flat()
    .flatMap(({ payload }) => openedReportId(payload) ?? [])
  expect(opened).toEqual(['a', 'b'])
})

test('the live recap of an existing report and the one from the history are one card', () => {
  const chat = startChat()
  // The ritualRunId goes into the id of the recap in place of the tool call, giving
  // 'bazi-recap-ritual-report'. So 't1' and 'from-history' lead to the same card.
  const result = report(undefined, { reportRecap: chart, existingDeliverable: true, ritualRunId: 'ritual' })
  chat.receive(...opening, ...rest, toolResult('t1', result))
  chat.advance(5000)
  const recap = reportRecapCard('mingshu', result, reportOpenKeyFromPayload(result), 'from-history')
  chat.state().hydrateMessageCards({ 'run-1:0': recap ? [recap] : [] })
  const ids = Object.values(chat.state().messageCards)
    .flat()
    .map(({ id }) => id)
  expect(ids.filter(id => id.includes('recap'))).toEqual(['bazi-recap-ritual-report'])
})

/**
 * The cursor doubles as the stepId, and the ritual counts as started in run-1 unless fields say
 * otherwise.
 */
const snapshot = (cursor: string, fields: object = {}) => ({
  type: 'ritual_fullscreen',
  runId: 'ritual',
  skillId: 'skill.hepan',
  status: 'active',
  cursor,
  current: { kind: 'interactive', stepId: cursor, toolId: 'ritual.fullscreen' },
  landingRunId: runId,
  ...fields,
})
/**
 * Requests share the toolUseId 'ask' by default, so sending one twice means the same question
 * asked again.
 */
const request = (requestPayload: object, toolUseId = 'ask') =>
  frame('message.interactive_request', { toolId: 'x', toolUseId, requestPayload, runId })

test('the report of a ritual appears where the ritual was started', () => {
  const chat = startChat()
  chat.receive(...opening, ...rest)
  chat.advance(5000)
  const ended = parseRitualFullscreen(
    snapshot('__done__', { status: 'completed', reportRunId: 'report-run' }),
  )
  chat.state().setActiveRitual(ended)
  // The ritual is closed before its report arrives: the tie between 'report-run' and the run where
  // it was started must outlast the active ritual.
  chat.state().setActiveRitual(null)
  const result = report('skill.hepan', { reportRecap: { aName: '甲' } })
  chat.receive(frame('message.tool_result', { id: 't1', ok: true, data: result, runId: 'report-run' }))
  expect(chat.cardsOf('run-1:0')).toEqual(['hepan-t1', 'hepan-recap-t1-report'])
})

test('a report that comes before its ritual is known moves to where that was started', () => {
  const chat = startChat()
  chat.receive(...opening, ...rest)
  chat.advance(5000)
  const reportRun = { runId: 'report-run', isReportRun: true }
  // Both roles are known here, but not that they belong together, so the report is held back and
  // no message gets a card.
  chat.state().hydrateInflightDeliverableRoles([reportRun, { runId, isLandingRun: true }])
  const data = report('skill.hepan', { reportRecap: { aName: '甲' } })
  chat.receive(frame('message.tool_result', { id: 't1', ok: true, data, runId: 'report-run' }))
  expect(chat.state().messageCards).toEqual({})

  // Naming the pair afterwards must move the cards that already wait, with no second delivery.
  chat.state().hydrateInflightDeliverableRoles([{ ...reportRun, pairedLandingRunId: runId }])
  expect(chat.cardsOf('run-1:0')).toEqual(['hepan-t1', 'hepan-recap-t1-report'])
  expect(['report-run', runId].map(chat.state().isPureReportRun)).toEqual([true, false])
})

test.each([
  { name: 'nobody knows where its ritual was started', pairedLandingRunId: undefined },
  { name: 'the run that started its ritual was told to its end before', pairedLandingRunId: runId },
])('a report run without words shows its report although $name', ({ pairedLandingRunId }) => {
  const chat = startChat()
  chat.receive(...opening, ...rest)
  chat.advance(5000)
  chat
    .state()
    .hydrateInflightDeliverableRoles([{ runId: 'report-run', isReportRun: true, pairedLandingRunId }])
  // In the second case this ends the run that the report would go to before the report arrives, so
  // waiting for that run would never finish.
  chat.state().finalizeReconnectedRuns(new Set([runId]))
  const data = report('skill.hepan', { reportRecap: { aName: '甲' } })
  chat.replay(
    frame('run_start', { runId: 'report-run' }),
    frame('message.tool_result', { id: 't1', ok: true, data, runId: 'report-run' }),
    frame('run_done', { runId: 'report-run' }),
  )
  // The replay contains no words at all, so a message named after the report run has to appear for
  // the cards to hang on.
  expect(chat.state().chat.messages.at(-1)?.id).toBe('report-run')
  expect(chat.cardsOf('report-run')).toEqual(['hepan-t1', 'hepan-recap-t1-report'])
})

test('a report that comes before the first words goes to the message that has them', () => {
  const chat = startChat()
  // The job has the same id as the tool result, so deliverReport finds it. As there is no message
  // yet, anchorOf returns undefined and both cards become orphans of the run.
  const frames = [frame('message.tool_pending', { id: 't1', serviceName: 'hepan-report', runId })]
  chat.receive(...opening, ...frames, toolResult('t1', report('skill.hepan', { reportRecap: {} })))
  expect(chat.cardsOf(runId)).toHaveLength(2)
  chat.receive(...rest)
  chat.advance(5000)
  expect([chat.cardsOf(runId), chat.cardsOf('run-1:0')]).toEqual([[], ['hepan-t1', 'hepan-recap-t1-report']])
})

test('a report that comes before its run has spoken waits for the end of the run', () => {
  const chat = startChat()
  chat.state().hydrateInflightDeliverableRoles([{ runId, isReportRun: true }])
  // The message is complete and read, but the run of a ritual keeps its cards until the last frame
  // of rest ends it.
  chat.receive(...opening, toolResult('t1', report('skill.zeshi', { reportRecap: {} })), ...rest.slice(0, -1))
  chat.advance(5000)
  expect(chat.cardsOf('run-1:0')).toEqual([])
  chat.receive(...rest.slice(-1))
  expect(chat.cardsOf('run-1:0')).toEqual(['zeshi-t1', 'zeshi-recap-t1-report'])
})

test.each([
  { name: 'its next message', isReportRun: false },
  { name: 'its end', isReportRun: true },
])('a report that is paid for opens, though its card still waits for $name', ({ isReportRun }) => {
  const chat = startChat()
  chat.state().hydrateInflightDeliverableRoles([{ runId, isReportRun }])
  // The report arrives locked and is unlocked while its cards wait: among the orphans for an
  // ordinary run, among those kept for the run for a report run. The unlocking has to reach both
  // places.
  const deliverable = { skillName: 'skill.zeshi', artifactId: 'report', locked: true }
  chat.receive(frame('run_start', { runId }), toolResult('t1', { deliverable, reportRecap: {} }))
  chat.state().markReportUnlocked('report')
  chat.receive(...rest)
  chat.advance(5000)
  // The lock stands in two payloads, the deliverable of the report and the open key of the recap,
  // and both must change.
  expect(chat.state().messageCards['run-1:0']).toMatchObject([
    { payload: { deliverable: { locked: false } } },
    { payload: { reportOpenKey: { locked: false } } },
  ])
})

test('a job announced twice is one job, and a failed one is forgotten', () => {
  const chat = startChat()
  // The first announcement has no id and the second names it 'job'. They merge although their
  // service names differ: the earlier start, 5, is kept, and the estimate of 30 is added.
  chat.receive(...opening, frame('message.tool_pending', { serviceName: 'mingshu-report', startedAt: 5 }))
  chat.receive(
    frame('message.tool_pending', { id: 'job', name: 'bazi.report', startedAt: 9, estimatedSeconds: 30 }),
  )
  expect(chat.state().pendingAsyncJobs).toEqual({
    job: { kind: 'mingshu', runId, startedAt: 5, estimatedSeconds: 30 },
  })
  chat.receive(frame('message.tool_result', { id: 'job', ok: false, error: '失败' }))
  expect(chat.state().pendingAsyncJobs).toEqual({})
})

test('a report is awaited until it comes or is given up, not while its order is confirmed', () => {
  const chat = startChat()
  const isAwaited = () => 'job' in chat.state().pendingAsyncJobs
  chat.receive(...opening, frame('message.tool_pending', { id: 'job', serviceName: 'hepan-report', runId }))
  // An accepted result only confirms the order, so the job stays pending; a skipped one gives it
  // up.
  chat.receive(toolResult('job', { status: 'accepted' }))
  expect(isAwaited()).toBe(true)
  chat.receive(toolResult('job', { status: 'skipped' }))
  expect(isAwaited()).toBe(false)
})

test('a ritual is shown live only, and never thrown back', () => {
  const chat = startChat()
  chat.replay(request(snapshot('confirm_birth')))
  expect(chat.state().activeRitual).toBeNull()
  // The second snapshot names a step that lies before 'confirm_birth', so the ritual stays where
  // it is.
  chat.receive(request(snapshot('confirm_birth')), request(snapshot('pick_subject')))
  expect(chat.state().activeRitual?.cursor).toBe('confirm_birth')
})

test('a question for the hexagram is asked once, though it is raised again', () => {
  const chat = startChat()
  const ask = request({ type: 'liuyao_capture_question', leadIn: '想清楚再问。' })
  chat.receive(ask)
  chat.replay(ask)
  expect(chat.visibleTexts()).toEqual(['想清楚再问。'])
  expect(chat.state().pendingAskInput).toMatchObject({
    toolUseId: 'ask',
    responseKey: 'question',
    ritualMinggua: true,
  })
  chat.state().setPendingAskInput(null)
  expect(chat.state().pendingAskInput).toBeNull()
})

test('a question that a replay asks stays open until the master has gone on to speak', () => {
  const chat = startChat()
  // Bare message starts without any text: the start alone tells that the master has gone on.
  const [first, second] = [0, 1].map(seq => frame('message_start', { messageId: `run-1:${seq}`, runId, seq }))
  if (!first || !second) throw new Error()
  const toldSoFar = [frame('run_start', { runId }), first, request({ type: 'ask_input' })]
  const isAsked = () => chat.state().pendingAskInput !== null
  chat.replay(...toldSoFar)
  // The line breaks, and the run is told from its beginning.
  chat.replay(...toldSoFar.slice(0, 2))
  expect(isAsked()).toBe(true)
  chat.replay(...toldSoFar.slice(2))
  // Back from another app, the server names it once more.
  chat.apply([request({ type: 'ask_input' })], { reconnect: true })
  expect(isAsked()).toBe(true)
  // The start of the first message, told again above, was no progress. Only the second one comes
  // after the question and closes it.
  chat.replay(second)
  expect(isAsked()).toBe(false)
})

test('a choice that the server lists as open stands where its run has asked it', () => {
  const chat = startChat()
  const told = masterReply(['先选一样。', '再选。'])
  const choose = (toolUseId: string) =>
    frame('message.interactive_request', { toolId: 'ask_choice', toolUseId, requestPayload: {}, runId })
  chat.receive(...told.slice(0, 7))
  // The server lists 'third' before the replay has reached the place where it was asked, so its
  // first anchor is provisional.
  chat.apply([choose('third')], { reconnect: true })
  // Seven frames end the first message and eleven the second, so 'first' follows 'run-1:0' and the
  // other two follow 'run-1:1'.
  chat.replay(...told.slice(0, 7), choose('first'), ...told.slice(7, 11), choose('second'), choose('third'))
  const choices = chat.state().inlineCards.filter(({ kind }) => kind === 'ask_choice')
  expect(choices.map(({ id, anchorMessageId }) => [id, anchorMessageId])).toEqual([
    ['first', 'run-1:0'],
    ['second', 'run-1:1'],
    ['third', 'run-1:1'],
  ])
})

test('after a reload the question for the hexagram stands below what its run says before it', () => {
  const chat = startChat()
  const ask = request({ type: 'liuyao_capture_question', leadIn: '想清楚再问。' })
  // The question arrives alone before its run is told, and its lead-in must then move behind the
  // words that the replay brings.
  chat.replay(ask)
  chat.replay(...opening, ...rest.slice(0, -1), ask)
  chat.advance(5000)
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '想清楚再问。'])
})

test('a question stays answered when its run is told again', () => {
  const chat = startChat()
  const frames = [...opening, request({ type: 'ask_input' }), ...rest]
  // Three opening frames and the request: the question is open, and setting it to null below
  // stands for the user's answer.
  chat.receive(...frames.slice(0, 4))
  chat.state().setPendingAskInput(null)
  chat.replay(...frames)
  expect(chat.state().pendingAskInput).toBeNull()
})

test('the photos of a question reach the photo page', () => {
  const chat = startChat()
  chat.say('看看手相')
  // The photos belong to the user's message 'user-1'. The one marked as consumed is left out, so
  // the launch offers only 'photo'.
  chat.state().hydrateMessageImages({ 'user-1': [{ fileId: 'photo' }, { fileId: 'used' }] })
  chat.state().markGuanxiangPhotosConsumed(['used'])
  const launch = frame('message.tool_call', {
    id: 't',
    name: 'guanxiang.launch',
    args: { branch: 'palm' },
    runId,
  })
  chat.receive(...opening, launch)
  expect(chat.state().pendingGuanxiangLaunch).toEqual({
    toolCallId: 't',
    branch: 'palm',
    photos: [{ fileId: 'photo' }],
  })
  chat.state().clearPendingGuanxiangLaunch()
  // A launch that was cleared must not open the photo page again when its tool call is replayed.
  chat.replay(launch)
  expect(chat.state().pendingGuanxiangLaunch).toBeNull()
  chat.receive(request(snapshot('home', { skillId: 'skill.guanxiang' })))
  // The photo reaches the ritual's seed although the pending launch has been cleared by then.
  expect(chat.state().pendingGuanxiangDivineSeed).toEqual({ photoFileIds: ['photo'] })
})

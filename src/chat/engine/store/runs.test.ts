/*
 * Drives runs through the chat store to each way they can end, such as confirmation, failure,
 * interruption, a user's stop, a lost connection or the safety layer, and checks what stays on the
 * page. Most cases send the common prefix of a two-message answer and append an ending of their
 * own. Time matters throughout: without advance only the first message is visible and the second
 * waits. The later cases cover the queue, speech and the reset between conversations.
 */
import { expect, test, vi } from 'vitest'
import { frame, masterReply, singleReply } from '../testing/masterReply.ts'
import { startChat } from '../testing/startChat.ts'

const reply = masterReply(['先看卦象。', '再看动爻。'])
/**
 * Holds the whole text of both messages but not the last two frames, so the answer is complete and
 * still unconfirmed.
 */
const untilDone = reply.slice(0, -2)

test('an interruption keeps what was read and drops the rest', () => {
  const chat = startChat()
  const interrupted = frame('interrupted', { runId: 'run-1', byMessageId: 'user-2' })
  chat.receive(...untilDone, interrupted)
  // The same interruption is told twice, yet the filter below must find exactly one '已打断' note.
  chat.replay(interrupted)
  // Ten seconds would bring out the second message if it were still waiting.
  chat.advance(10_000)
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(chat.state().chat.status).toBe('done')
  expect(chat.state().chat.messages.filter(({ role }) => role === 'system')).toMatchObject([
    { text: '已打断' },
  ])
  // The server confirms more than the user let the master say.
  chat.receive(...reply.slice(-1))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
})

test('a failed provisional answer is withdrawn and the error shown', () => {
  const chat = startChat()
  chat.say('今年如何')
  // The error names no run, so it has to fall on the answer being written.
  chat.receive(...untilDone, frame('message.error', { message: '模型繁忙', code: 'BUSY' }))
  expect(chat.visibleTexts()).toEqual([])
  expect(chat.state().chat).toMatchObject({ status: 'error', error: '模型繁忙', errorCode: 'BUSY' })
})

test('what stood beside a withdrawn answer goes with it', () => {
  const chat = startChat()
  const besideIds = () => {
    const { citations, voiceClips, messageCards } = chat.state()
    return [citations.map(({ messageId }) => messageId), voiceClips.map(clip => clip.runId), messageCards]
  }
  for (const runId of ['run-1', 'run-2']) {
    const frames = masterReply(['先看卦象。'], { runId, citations: [{ n: 1, label: '周易' }] })
    const artifact = { method: 'two_coins', primary: {} }
    chat.receive(
      ...frames.slice(0, 3),
      frame('message.tool_result', { id: runId, data: { artifact }, runId }),
      frame('message.voice_ready', { runId, voice: { seq: 0 } }),
      ...frames.slice(3),
    )
    chat.advance(5000)
  }
  // This match tolerates further keys, so it only proves that run-2 has a card. The exact
  // comparison after the clearing shows that run-1 kept its own and run-2 lost everything.
  expect(besideIds()).toMatchObject([['run-1:0', 'run-2:0'], ['run-1', 'run-2'], { 'run-2:0': [{}] }])
  chat.state().clearRunScopedContent('run-2')
  expect(besideIds()).toEqual([['run-1:0'], ['run-1'], { 'run-1:0': [expect.anything()] }])
})

test('a failed answer that promised nothing shows all it had', () => {
  const chat = startChat()
  // Leaving out the first frame makes the answer a plain one. Its failure shows both messages at
  // once, although no time passes, where a provisional answer would be withdrawn.
  chat.receive(...untilDone.slice(1), frame('error', { runId: 'run-1', message: '断了' }))
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。'])
})

test('an answer goes on although another one fails', () => {
  const chat = startChat()
  const frames = singleReply(['先看', '卦象。'])
  // The error belongs to run-2 while run-1 is being written: the page reports it, but the later
  // frames of run-1 must still be taken in.
  chat.receive(...frames.slice(0, 3), frame('message.error', { runId: 'run-2', message: '额度不足' }))
  expect(chat.state().chat).toMatchObject({ status: 'error', error: '额度不足' })
  chat.receive(...frames.slice(3))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
})

// The number is the first frame sent, so the stop is tried with the frame that makes the answer
// provisional and without it.
test.each([0, 1])('the user who stopped an answer sees no error and can go on (%s)', firstFrame => {
  const chat = startChat()
  chat.receive(...untilDone.slice(firstFrame, 6))
  // The stop is noted before the error arrives; this is what lets the 'aborted' error end in
  // 'done' and not in 'error'.
  chat.state().noteRunUserAborted()
  chat.receive(frame('message.error', { runId: 'run-1', message: 'aborted' }))
  expect(chat.state().chat).toMatchObject({ status: 'done', activeRunId: null, streamingId: null })
})

test('a run that writes a report keeps its words when its stream breaks', () => {
  const chat = startChat()
  // The pending report changes what a broken stream means: there is nothing to reconcile, and the
  // words stay even though the answer was never confirmed.
  chat.receive(
    ...untilDone,
    frame('message.tool_pending', { id: 'job', serviceName: 'hepan-report', runId: 'run-1' }),
  )
  expect(chat.state().runNeedsReconcileOnEof('run-1')).toBe(false)
  chat.state().hideRunOnDisconnect('run-1')
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
})

test.each([
  { name: 'fails', end: frame('message.error', { runId: 'run-1', message: '模型繁忙' }) },
  { name: 'is interrupted', end: frame('interrupted', { runId: 'run-1' }) },
  { name: 'meets the safety layer', end: frame('message.intervention', { runId: 'run-1' }) },
])('nobody waits for the report of a run that $name', ({ end }) => {
  const chat = startChat()
  const announced = (id: string, runId: string) =>
    frame('message.tool_pending', { id, serviceName: 'hepan-report', runId })
  // The job of run-2 is announced first and must survive, which shows that only the jobs of the
  // ended run are dropped.
  chat.receive(announced('other', 'run-2'), ...untilDone, announced('job', 'run-1'), end)
  expect(Object.keys(chat.state().pendingAsyncJobs)).toEqual(['other'])
})

test('a failed answer that announced a report keeps its words', () => {
  const chat = startChat()
  const announced = frame('message.tool_pending', { id: 'job', serviceName: 'hepan-report', runId: 'run-1' })
  // Apart from the announced job this is the failed provisional answer from above, and here both
  // messages stay.
  chat.receive(...untilDone, announced, frame('message.error', { runId: 'run-1', message: '模型繁忙' }))
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。'])
})

test('the safety layer takes the answer over for good', () => {
  const chat = startChat()
  chat.say('今年如何')
  chat.receive(...untilDone)
  // Lets part of the answer be read, so the intervention has to remove shown text as well as
  // waiting text.
  chat.advance(700)
  const referrals = [{ type: 'hotline', label: '援助', contact: '12356' }]
  chat.receive(
    frame('message.intervention', {
      runId: 'run-1',
      sessionId: 'conversation-1',
      intervention: { mode: 'crisis', message: '先照顾好自己。', referrals },
    }),
  )
  expect(chat.state().chat.intervention).toEqual({ kind: 'crisis', message: '先照顾好自己。', referrals })
  // From index 3 on the message frames come once more, without their opening; late words of this
  // run must not return, even after ten seconds.
  chat.receive(...reply.slice(3))
  chat.advance(10_000)
  expect(chat.visibleTexts()).toEqual([])

  chat.say('好', 'user-2')
  expect(chat.state().chat.intervention).toBeNull()
})

// The second payload has a null mode, a null referral and a contact that is a number. The mode
// becomes '' and both referrals are dropped, the number not being turned into text.
test.each([undefined, { mode: null, referrals: [null, { type: 'hotline', label: '援助', contact: 12356 }] }])(
  'an intervention that reads %j still stops the answer',
  intervention => {
    const chat = startChat()
    chat.receive(...untilDone, frame('message.intervention', { runId: 'run-1', intervention }))
    expect(chat.visibleTexts()).toEqual([])
    expect(chat.state().chat.intervention).toMatchObject({ kind: '', referrals: [] })
  },
)

test('a message waits in the queue until a run takes it up', () => {
  const chat = startChat()
  chat.receive(...untilDone)
  chat.say('还有一问', 'user-2')
  chat.state().markUserQueued('user-2')
  // The mid names the queued message and so ties run-2 to it. After two frames it still waits; the
  // third, the start of the run, takes it out.
  const next = masterReply(['好。'], { runId: 'run-2', mid: 'user-2' })
  chat.receive(...next.slice(0, 2))
  expect(chat.state().queuedUserIds).toEqual(['user-2'])
  chat.receive(...next.slice(2))
  expect(chat.state()).toMatchObject({ queuedUserIds: [], queuedRunMidByRunId: {} })
})

test('speech waits for the confirmation, and a report run is never spoken', () => {
  const chat = startChat()
  chat.receive(...untilDone)
  expect(chat.state().autoVoiceShouldWithhold('run-1')).toBe(true)
  // The filter accepts only 'other', so the unconfirmed run-1 doesn't count as active here.
  expect(chat.state().autoVoiceStreamingSafetyActive(runId => runId === 'other')).toBe(false)
  // Learning that this is a report run settles it without its last frames: speech is no longer
  // withheld and the revision rises to 1.
  chat.state().hydrateInflightDeliverableRoles([{ runId: 'run-1', isReportRun: true }])
  expect(chat.state().autoVoiceShouldWithhold('run-1')).toBe(false)
  expect(chat.state()).toMatchObject({ verdictSettledRevision: 1, ritualReportRunIds: new Set(['run-1']) })
})

test('another conversation starts clean, but knows which answers were stopped', () => {
  const warn = vi.spyOn(console, 'warn')
  const chat = startChat()
  chat.receive(...reply)
  chat.state().noteRunUserAborted('old')
  chat.state().resetChat()
  // Twenty seconds give a timer left over from the old conversation the chance to write into the
  // new one.
  chat.advance(20_000)
  expect(chat.visibleTexts()).toEqual([])
  // The revision still reads 1 after the reset and is not set back to 0.
  expect(chat.state()).toMatchObject({ verdictSettledRevision: 1, chat: { status: 'idle' } })
  expect(chat.state().userAbortedRunIds).toContain('old')
  expect(chat.state().inlineCards.map(({ id }) => id)).toEqual(['slot-liuyao', 'slot-bazi', 'slot-mingshu'])
  expect(warn).not.toHaveBeenCalled()
})

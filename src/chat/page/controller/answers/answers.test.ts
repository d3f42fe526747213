/*
 * Plays interrupted, lost, refused and overlapping answers against a chat page and checks what the
 * user ends up seeing. A test asks a question, takes its entry from app.server.streams and feeds
 * frames, an end or an error into it by hand. Replays and later questions add their streams to the
 * same array, so an index stands for the order of opening and shifts when the page opens one more.
 * Delayed work runs when a test advances app.clock, and app.settle lets requests under way finish
 * before the state is read.
 */
import { expect, test, vi } from 'vitest'
import { frame, masterReply, singleReply } from '@/chat/engine/testing/masterReply.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { FakeStream } from '../testing/fakeChatServer.ts'
import { startChatPage } from '../testing/startChatPage.ts'

/**
 * The mid ties a reply to the question it answers: the first question of a test is user-1, the
 * next user-2. Tests cut these frames by position, so a change in their number or order moves
 * every cut.
 */
const answer = (mid: string, runId: string, ...texts: string[]) => masterReply(texts, { mid, runId })
/**
 * A line that is lost has no HTTP status, while the refusal below carries 502; the page tells them
 * with different words.
 */
const offline = () => new HttpError('network', 'Failed to fetch')
const refused = () => new HttpError('http', 'HTTP 502', { status: 502 })

/**
 * Brings a test to the point where the first question has its own stream and nothing has been
 * answered yet. The check on live fails early and also narrows its type, so that tests can use it
 * without optional chaining.
 */
async function askOnce() {
  const app = await startChatPage()
  const chat = await app.open()
  await chat.write('问')
  const [live] = app.server.streams
  if (!live) throw new Error('The master was not asked')
  return { app, chat, live }
}

test('whoever leaves during an answer finds it on return', async () => {
  const { app, chat, live } = await askOnce()
  // Six frames are a part of the two messages. The run has made itself known by then, so the page
  // may drop the stream on closing and ask for the run again later.
  live.receive(...answer('user-1', 'run-1', '先看卦象。', '再看动爻。').slice(0, 6))
  chat.close()
  expect(live.isAborted).toBe(true)

  // The server now names run-1 as going on and pairs it with user-1, which gives the reopened page
  // a run to replay.
  app.server.setRuns({ runId: 'run-1' }, [{ runId: 'run-1', mid: 'user-1' }])
  const again = await app.open()
  expect(app.texts()).toEqual(['问'])
  // The half-heard text isn't kept: until the replay has told it, the history holds just the
  // question and the state of the run stays open.
  expect(again.page()).toMatchObject({ history: 'ready', knowsRunState: false })
  expect(app.server.streams).toHaveLength(2)
  const replay = app.server.streams[1]
  expect(replay?.url).toContain('/chat/runs/run-1/stream')
  // A replay starts from the first frame, not from where the old stream stopped, so each text has
  // to appear once although its beginning was sent before.
  replay?.receive(...answer('user-1', 'run-1', '先看卦象。', '再看动爻。'))
  replay?.onDone()
  expect(app.texts()).toEqual(['问', '先看卦象。', '再看动爻。'])
  expect(app.state().chat).toMatchObject({ status: 'done', activeRunId: null })
  expect(again.page().knowsRunState).toBe(true)
})

test('a question that the server has not read yet is asked although the user leaves', async () => {
  const { app, chat, live } = await askOnce()
  chat.close()
  // No frame has come, so nothing shows that the server has read the question; an abort here could
  // lose it. The first frames settle that, and then the stream is dropped without showing the
  // answer on the closed page.
  expect(live.isAborted).toBe(false)
  live.receive(...answer('user-1', 'run-1', '答'))
  expect(live.isAborted).toBe(true)
  expect(app.texts()).toEqual(['问'])
})

test('a message that was still on its way is there when the user comes back at once', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  // Keeps the sending request open until release is called, so the page closes and opens again
  // while the question is still under way.
  const release = app.server.hold('sendConversationMessage')
  const sent = chat.write('问')
  chat.close()
  await app.open()
  // The next request for the messages fails, so the question must turn up in spite of one lost
  // load.
  app.server.failOnce('getConversationMessages', offline())
  release()
  await sent
  await app.settle()
  app.clock.advance(2000)
  await app.settle()
  expect(app.texts()).toEqual(['问'])
  // The run becomes known only after the question is shown. Within the next four seconds the page
  // has to find it and open streams[1] for it.
  app.server.setRuns({ runId: 'run-1' }, [{ runId: 'run-1', mid: 'user-1' }])
  app.clock.advance(4000)
  await app.settle()
  app.server.streams[1]?.receive(...answer('user-1', 'run-1', '答'))
  expect(app.texts()).toEqual(['问', '答'])
})

test('what the master says about a ritual is found when its screen closes', async () => {
  const app = await startChatPage()
  await app.open()
  app.state().setActiveRitual(ritualSnapshot())
  app.server.setRuns({ runId: 'run-1' })
  // Clearing the ritual is the event under test. No question was asked here, so the single stream
  // expected below can only be the one for run-1.
  app.state().setActiveRitual(null)
  await app.settle()
  expect(app.server.streams.map(({ url }) => url)).toEqual([expect.stringContaining('run-1')])
})

test('an answer that begins only after the user is back is found', async () => {
  const { app, chat } = await askOnce()
  chat.close()
  await app.open()
  // The server names no run yet, so the one stream is still that of the question. Two seconds
  // later the page has looked again and opened the second.
  expect(app.server.streams).toHaveLength(1)
  app.server.setRuns({ runId: 'run-1' }, [{ runId: 'run-1', mid: 'user-1' }])
  app.clock.advance(2000)
  await app.settle()
  app.server.streams[1]?.receive(...answer('user-1', 'run-1', '答'))
  expect(app.texts()).toEqual(['问', '答'])
})

test('of two questions the second answer is found, too, when it ends while the page opens', async () => {
  const { app, chat } = await askOnce()
  await chat.write('再问')
  chat.close()
  // Puts an answer into the conversation on the server without any stream telling of it, so the
  // page can learn of it only by loading messages.
  app.server.answerUnheard('main', '答')
  // The request for running turns hangs while the page opens, and the second answer lands in that
  // gap. Messages loaded before it lack 再答, and no run is left that could be replayed, so they
  // must be loaded once more.
  const release = app.server.hold('getInflightTurns')
  await app.open()
  app.server.answerUnheard('main', '再答')
  release()
  await app.settle()
  expect(app.texts()).toEqual(['问', '再问', '答', '再答'])
})

test('an answer that came unheard is there, although the user has gone on to ask', async () => {
  const { app, chat } = await askOnce()
  chat.close()
  const again = await app.open()
  await again.write('再问')
  app.server.answerUnheard('main', '答')
  // The latest stream belongs to 再问 and brings only 再答. The text 答 has to come from the server's
  // history within the ten seconds below.
  const next = app.server.streams.at(-1)
  next?.receive(...answer('user-2', 'run-2', '再答'))
  next?.onDone()
  app.clock.advance(10_000)
  await app.settle()
  expect(app.texts()).toEqual(['问', '再问', '答', '再答'])
})

test('answers that were lost come with the next ones', async () => {
  const { app, chat, live } = await askOnce()
  // The first three frames come before any words, so the run is known while its answer is still
  // empty.
  live.receive(...answer('user-1', 'run-1', '答').slice(0, 3))
  await chat.write('再问')
  // This stream breaks before its first frame, so the page has no run id with which to ask for a
  // replay of the second answer.
  app.server.streams[1]?.onError(offline())
  live.receive(...answer('user-1', 'run-1', '答'))
  live.onDone()
  app.clock.advance(5000)
  await chat.write('还问')
  // The server gets this answer after 还问 was sent, so it stands behind that question in the
  // expected order, and before 还答.
  app.server.answerUnheard('main', '再答')
  const last = app.server.streams.at(-1)
  last?.receive(...answer('user-3', 'run-3', '还答'))
  last?.onDone()
  app.clock.advance(10_000)
  await app.settle()
  expect(app.texts()).toEqual(['问', '再问', '答', '还问', '再答', '还答'])
})

// The same words come as a separate message or as two pieces of a single one. Both must end as one
// text, 先看卦象。, without a doubled beginning after the repeat.
test.each([
  { name: 'in several messages', frames: answer('user-1', 'run-1', '先看卦象。') },
  { name: 'in one', frames: singleReply(['先看', '卦象。'], { runId: 'run-1' }) },
])('a replay that breaks is repeated where nothing is ever confirmed, too: $name', async ({ frames }) => {
  const app = await startChatPage()
  app.server.remember('main', '问')
  app.server.setRuns({ runId: 'run-1' })
  await app.open()
  // Takes out the frames that negotiate and acknowledge, so the page must finish the run without a
  // confirmation.
  const plain = frames.filter(({ event }) => event !== 'stream_negotiated' && event !== 'commit_ack')
  app.server.streams[0]?.receive(...plain.slice(0, 3))
  app.server.streams[0]?.onError(offline())
  // Runs what is due without delay, as the first look of the background watch is; streams[1] must
  // be there afterwards.
  app.clock.advance(0)
  app.server.streams[1]?.receive(...plain)
  app.server.streams[1]?.onDone()
  app.clock.advance(5000)
  expect(app.texts()).toEqual(['问', '先看卦象。'])
  expect(app.state().chat).toMatchObject({ status: 'done', activeRunId: null })
})

test('nobody waits for ever for an answer that is lost', async () => {
  const app = await startChatPage()
  app.server.remember('main', '问')
  app.server.setRuns({ runId: 'run-1' })
  await app.open()
  app.server.streams[0]?.receive(...singleReply(['先看', '卦象。'], { runId: 'run-1' }).slice(1, 3))
  // Fourteen rounds of 15 seconds make 210 seconds in which the newest stream is refused each
  // time. After that the chat must be done and free for the next question.
  for (let tries = 0; tries < 14; tries++) {
    app.server.streams.at(-1)?.onError(refused())
    app.clock.advance(15_000)
  }
  // The piece that was heard stays here, unlike the negotiated answer in a later test, which goes
  // after as many rounds without a confirmation.
  expect(app.texts()).toEqual(['问', '先看'])
  expect(app.state().chat).toMatchObject({ status: 'done', activeRunId: null, streamingId: null })
})

test('a cut connection recovers without a word, and nothing disappears meanwhile', async () => {
  const { app, live } = await askOnce()
  const frames = answer('user-1', 'run-1', '先看卦象。', '再看动爻。')
  // Seven frames complete the first message but show nothing of the second. The text that is
  // already there must survive the cut and the replay from the start.
  live.receive(...frames.slice(0, 7))
  live.onError(offline())
  expect(app.texts()).toEqual(['问', '先看卦象。'])
  const replay = app.server.streams[1]
  replay?.receive(...frames)
  replay?.onDone()
  expect(app.texts()).toEqual(['问', '先看卦象。', '再看动爻。'])
  expect([app.toasts, app.state().chat.error]).toEqual([[], undefined])
})

test('after two lost replays the user is told, and the answer comes once the line is back', async () => {
  const { app, live } = await askOnce()
  const frames = answer('user-1', 'run-1', '先看卦象。')
  live.receive(...frames.slice(0, 3))
  live.onError(offline())
  // The first replay is opened at once, without the clock. Once it is refused, the next waits two
  // seconds, so the count is still two.
  app.server.streams[1]?.onError(refused())
  expect(app.server.streams).toHaveLength(2)
  app.clock.advance(2000)
  expect(app.state().chat.error).toBeUndefined()
  app.server.streams[2]?.onError(offline())
  // The second failed replay is the point where the user is told that the answer goes on in the
  // background.
  expect(app.state().chat.error).toContain('这一轮已转到后台继续生成')

  // From here the background watch does the listening: its first look opens streams[3] without
  // delay, and its next tick, 15 seconds on, opens streams[4].
  app.clock.advance(0)
  app.server.streams[3]?.onError(offline())
  app.clock.advance(15_000)
  app.server.streams[4]?.receive(...frames)
  app.server.streams[4]?.onDone()
  expect(app.texts()).toEqual(['问', '先看卦象。'])
  // A minute covers four more ticks of the watch. A finished run must not be asked for again, so
  // the count stays at five.
  app.clock.advance(60_000)
  expect(app.server.streams).toHaveLength(5)
})

test('an answer that ends unconfirmed is told again, and goes when nobody ever confirms it', async () => {
  const { app, live } = await askOnce()
  const frames = answer('user-1', 'run-1', '先看卦象。')
  // Without its last frame the answer ends but isn't confirmed, which makes the page ask for run-1
  // again at once.
  live.receive(...frames.slice(0, -1))
  live.onDone()
  expect(app.server.streams.map(({ url }) => url).at(-1)).toContain('run-1')
  for (let checks = 0; checks < 14; checks++) {
    // Fails whichever replay is still open in each round. After 210 seconds without a confirmation
    // the text is taken away and the question alone remains.
    for (const stream of app.server.streams.slice(1)) if (!stream.isAborted) stream.onError(offline())
    app.clock.advance(15_000)
  }
  expect(app.texts()).toEqual(['问'])
})

test('a second question waits behind the answer and stops nothing', async () => {
  const { app, chat, live } = await askOnce()
  await chat.write('再问')
  const second = app.server.streams[1]
  // The second question has its own stream from the start; user-2 only marks it as waiting, and
  // the mark must go once its answer has come.
  expect([live.isAborted, app.state().queuedUserIds]).toEqual([false, ['user-2']])

  live.receive(...answer('user-1', 'run-1', '答'))
  live.onDone()
  second?.receive(...singleReply(['再答'], { runId: 'run-2' }))
  second?.onDone()
  app.clock.advance(5000)
  expect(app.texts()).toEqual(['问', '再问', '答', '再答'])
  expect(app.state().queuedUserIds).toEqual([])
})

test('a failure of the second question leaves the first answer alone', async () => {
  const { app, chat, live } = await askOnce()
  live.receive(...answer('user-1', 'run-1', '先看卦象。').slice(0, 4))
  await chat.write('再问')
  app.server.streams[1]?.onError(refused())
  // The first answer is still running, so the failure is told in a toast; chat.error would mark
  // the whole chat as failed.
  expect([app.toasts, app.state().chat.error]).toEqual([['服务暂时不可用，请稍后重试'], undefined])
  // Goes on with the fifth frame, exactly where the first stream was cut, to show that it still
  // listens.
  live.receive(...answer('user-1', 'run-1', '先看卦象。').slice(4))
  expect(app.texts()).toContain('先看卦象。')
})

test('a question that the server fails to answer is told of, although the next one is answered', async () => {
  const { app, chat, live } = await askOnce()
  await chat.write('再问')
  const failure = (vars = {}) =>
    frame('error', { message: '模型没有回应', code: 'BILLING_QUOTA_EXCEEDED', vars })
  // Another question is waiting, so this failure becomes a toast and the chat goes on to the
  // second answer.
  live.receive(failure())
  app.server.streams[1]?.receive(...answer('user-2', 'run-2', '再答'))
  expect([app.toasts, app.state().chat.error]).toEqual([['模型没有回应'], undefined])

  await chat.write('三问')
  await chat.write('四问')
  // With these vars the same code becomes the error of the chat even though 四问 is waiting, and the
  // number of toasts stays at one.
  app.server.streams[2]?.receive(failure({ precheckWouldBlock: 'true', precheckIdentityTier: 'low' }))
  expect([app.toasts.length, app.state().chat.error]).toEqual([1, '模型没有回应'])
})

test('an error is told although the answer before it is still being read', async () => {
  const { app, chat, live } = await askOnce()
  await chat.write('再问')
  live.receive(...answer('user-1', 'run-1', '先看卦象。', '再看动爻。'))
  live.onDone()
  // The whole first answer has arrived, but its second message is held back until the clock moves.
  // The error below falls into that pause and must not swallow the message.
  expect(app.texts()).toEqual(['问', '再问', '先看卦象。'])
  app.server.streams[1]?.receive(frame('error', { message: '模型没有回应' }))
  app.clock.advance(5000)
  expect(app.texts()).toEqual(['问', '再问', '先看卦象。', '再看动爻。'])
  expect([app.toasts, app.state().chat.error]).toEqual([['模型没有回应'], undefined])
})

test.each([
  {
    name: 'an error',
    fail: (live: FakeStream) => live.receive(frame('error', { message: '模型没有回应' })),
    told: '模型没有回应',
  },
  {
    name: 'a refusal',
    fail: (live: FakeStream) => live.onError(refused()),
    told: '服务暂时不可用，请稍后重试',
  },
])('$name is still told when the next question is on its way to the server', async ({ fail, told }) => {
  const { app, chat, live } = await askOnce()
  // The next question has left the page but hasn't reached the server. The failure of the first
  // must be told by toast and leave the new status, sending, as it is.
  const release = app.server.hold('sendConversationMessage')
  const sent = chat.write('再问')
  fail(live)
  release()
  await sent
  expect([app.toasts, app.state().chat.error, app.state().chat.status]).toEqual([
    [told],
    undefined,
    'sending',
  ])
})

// A reason in the user's language is shown as it came, while Payload Too Large gives way to the
// general words. Of the ban just the part after the code is told, so ACCOUNT_BANNED：刷屏 becomes 刷屏.
test.each([
  {
    name: 'a refusal',
    error: refused(),
    told: '服务暂时不可用，请稍后重试',
  },
  {
    name: 'a refusal with a reason',
    error: new HttpError('http', 'HTTP 404', { status: 404, body: { message: '这段会话不在了' } }),
    told: '这段会话不在了',
  },
  {
    name: 'a refusal with words for programmers',
    error: new HttpError('http', 'HTTP 413', { status: 413, body: { message: 'Payload Too Large' } }),
    told: '服务暂时不可用，请稍后重试',
  },
  { name: 'a line lost before the answer began', error: offline(), told: '网络连接异常，请稍后重试' },
  {
    name: 'a ban',
    error: new HttpError('http', 'HTTP 403', { status: 403, body: { message: 'ACCOUNT_BANNED：刷屏' } }),
    told: '刷屏',
  },
])('$name becomes the one error of the chat', async ({ error, told }) => {
  const { app, live } = await askOnce()
  live.onError(error)
  await app.settle()
  expect(app.state().chat).toMatchObject({ status: 'error', error: told })
  // Only the row of the ban expects 刷屏, so this also checks that the other refusals leave the
  // notice empty.
  expect(app.login.getState().bannedNotice).toBe(told === '刷屏' ? told : null)
})

test('an answer that ends without a word is told as a failure, one that stops short is asked for again', async () => {
  const { app, chat, live } = await askOnce()
  // No frame came, so there is no run to replay, and the empty end is told like a lost line.
  live.onDone()
  expect(app.state().chat.error).toBe('网络连接异常，请稍后重试')

  await chat.write('再问')
  // Leaves out the first and the last frame. The first two of the rest make run-2 known, so when
  // the stream stops short the page can open streams[2] for it.
  const frames = singleReply(['先看', '卦象。'], { runId: 'run-2' }).slice(1, -1)
  app.server.streams[1]?.receive(...frames.slice(0, 2))
  app.server.streams[1]?.onDone()
  app.server.streams[2]?.receive(...frames)
  app.server.streams[2]?.onDone()
  expect(app.texts()).toEqual(['问', '再问', '先看卦象。'])
  expect(app.state().chat).toMatchObject({ status: 'done', activeRunId: null })
})

test.each(['{}', '{"message":"queue full"}'])(
  'a full queue is only said, and a broken frame costs nothing: %s',
  async data => {
    const { app, live } = await askOnce()
    // Counts the one report about the broken frame and keeps it out of the test output.
    const log = vi.spyOn(console, 'error').mockImplementation(() => {})
    // A lone brace is no JSON, so the first frame can't be read; the rejection behind it must
    // still be handled. Its English text isn't shown: both rows expect the same words.
    live.receive({ event: 'delta', data: '{' }, { event: 'message.rejected', data })
    expect(app.toasts).toEqual(['当前会话排队消息过多，请稍候再发。'])
    expect(log).toHaveBeenCalledOnce()
    log.mockRestore()
  },
)

test('a report in the background is listened to until it is there, ever less often', async () => {
  const { app, live } = await askOnce()
  const pending = { id: 'job', serviceName: 'mingshu-report', runId: 'run-1' }
  live.receive({ event: 'message.tool_pending', data: JSON.stringify(pending) })
  live.onDone()
  const askedAt: number[] = []
  for (let second = 0; second <= 120; second++) {
    // The round for second 0 advances by nothing, which runs the first look of the watch before
    // any time has passed.
    app.clock.advance(second === 0 ? 0 : 1000)
    // One stream is that of the question and isn't counted. A number above those noted means that
    // the watch has asked again in this second.
    if (app.server.streams.length - 1 > askedAt.length) askedAt.push(second)
    // Ends the newest stream at once, because the watch skips a run that an open stream still
    // serves.
    app.server.streams.at(-1)?.onDone()
  }
  // The watch ticks every 15 seconds, but the waits grow from 15 to 30: the tick at 60 is passed
  // over and the one at 75 asks, then 90 is passed over and 105 asks.
  expect(askedAt).toEqual([0, 15, 30, 45, 75, 105])
})

test('what was said on another phone is there once the chat comes to the front', async () => {
  const app = await startChatPage()
  app.server.remember('main', '问', '答')
  const chat = await app.open()
  app.server.remember('main', '路上问的', '路上答的')
  // Coming to the front must be enough to load the new messages: no stream is fed and the clock
  // stands still.
  chat.pageShown()
  await app.settle()
  expect(app.texts()).toEqual(['问', '答', '路上问的', '路上答的'])
})

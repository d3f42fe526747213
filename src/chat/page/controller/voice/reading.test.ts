/*
 * Plays conversations on a whole chat page with a test server, clock and player, and checks which
 * message is being spoken. The helpers of startListening share one app: ask sends a question and
 * keeps the frames of its reply ready, hear delivers them all, and pass lets time go by. Starting
 * a speech takes a request and perhaps a pause, so a test lets time pass before it expects a
 * sound, while silencing shows at once.
 */
import { expect, test } from 'vitest'
import { masterReply, singleReply } from '@/chat/engine/testing/masterReply.ts'
import { startChatPage } from '../testing/startChatPage.ts'

async function startListening({ isAutoVoiceOn = true } = {}) {
  const app = await startChatPage()
  // An exchange from before the voice is switched on. Arming marks it as heard, so it sounds only
  // when a test asks for it.
  app.server.remember('main', '早', '早上好')
  const chat = await app.open()
  // Loaded ahead, so that the dynamic import behind the toggle finds the module in the cache and
  // app.settle() needn't wait for a real load.
  await import('./reading/createReading.ts')
  if (isAutoVoiceOn) chat.toggleAutoVoice()
  await app.settle()

  /** Time for whatever is read, and for the breath between two messages. */
  async function pass(seconds = 8) {
    // Goes in steps of a second, because a timer that fires may start the next one, such as the
    // 150 ms breath after a speech has ended, and that needs settled promises in between.
    for (let second = 0; second < seconds; second++) {
      app.clock.advance(1000)
      // The typewriter has come to the end.
      for (const id of app.state().tailDrainingIds) app.state().clearTailDraining(id)
      await app.settle()
    }
  }
  async function ask(runId: string, ...texts: string[]) {
    await chat.write(`问${runId}`)
    const stream = app.server.streams.at(-1)
    // The reply carries the mid of the request just sent, which ties it to this question.
    const frames = masterReply(texts, { runId, mid: stream?.body.mid as string })
    return {
      begin: () => stream?.receive(...frames.slice(0, 5)),
      // Everything but the last frame: the text is there, but its verdict is still open until
      // confirm delivers the rest.
      say: () => stream?.receive(...frames.slice(0, -1)),
      confirm: () => stream?.receive(...frames.slice(-1)),
      end: () => stream?.onDone(),
    }
  }
  async function hear(runId: string, ...texts: string[]) {
    const answer = await ask(runId, ...texts)
    answer.say()
    answer.confirm()
    answer.end()
    await pass()
  }
  const messageOf = (text: string) => {
    const message = app.state().chat.messages.find(said => said.text === text)
    if (!message) throw new Error(`Nobody has said ${text}`)
    return message
  }
  return { app, chat, ask, hear, pass, messageOf, playing: app.player.playing }
}

test('new answers are said one message after the other, and nothing from before', async () => {
  const { app, chat, hear, pass, playing } = await startListening()
  await hear('a', '先看卦象。', '再看动爻。')
  expect([playing(), chat.page().speakingMessageId]).toEqual(['speech of a:0', 'a:0'])
  // Ending a:0 gives the word back, and that alone makes the queue go on to a:1.
  app.player.end()
  await pass()
  expect(playing()).toBe('speech of a:1')
  app.player.end()
  await pass()
  expect([chat.page().speakingMessageId, app.server.speeches.map(({ messageId }) => messageId)]).toEqual([
    null,
    ['a:0', 'a:1'],
  ])
})

test('switched on in the middle of an answer, the master says that answer', async () => {
  const { chat, ask, hear, pass, playing } = await startListening({ isAutoVoiceOn: false })
  await hear('a', '前一句')
  const answer = await ask('b', '这一句')
  answer.begin()
  // Arming remembers the run in progress, so b counts as current whatever its creation time, while
  // the finished a is marked as heard.
  chat.toggleAutoVoice()
  await pass()
  answer.say()
  await pass()
  // The server may still take it back.
  expect(playing()).toBeNull()
  answer.confirm()
  await pass()
  expect(playing()).toBe('speech of b:0')
})

test('switched off, he falls silent and stays so on the next visit', async () => {
  const { app, chat, hear, playing } = await startListening()
  await hear('a', '一')
  chat.toggleAutoVoice()
  expect(playing()).toBeNull()
  await hear('b', '二')
  // Closing switches the voice off without storing it, so the next visit reads the "off" that the
  // toggle has stored.
  chat.close()
  const again = await app.open()
  expect([playing(), again.page().isAutoVoiceOn]).toEqual([null, false])
})

test('a message that is asked for is said at once, and what waited doesn’t cut it off', async () => {
  const { app, chat, hear, pass, messageOf, playing } = await startListening()
  await hear('a', '一', '二', '三')
  // Asking for a message marks the whole queue as heard. That is why b:0, and not the rest of a,
  // follows at the end.
  void chat.readMessageAloud(messageOf('早上好'))
  await pass()
  expect(playing()).toContain('said')
  await hear('b', '四')
  expect(playing()).toContain('said')
  app.player.end()
  await pass()
  expect(playing()).toBe('speech of b:0')
})

test('a second tap on 朗读 ends it, and another message takes its place', async () => {
  const { chat, hear, pass, messageOf, playing } = await startListening({ isAutoVoiceOn: false })
  await hear('a', '一', '二')
  void chat.readMessageAloud(messageOf('一'))
  await pass()
  void chat.readMessageAloud(messageOf('二'))
  await pass()
  expect([playing(), chat.page().speakingMessageId]).toEqual(['speech of a:1', 'a:1'])
  // The message is the one being spoken now, so this call only silences it and returns.
  void chat.readMessageAloud(messageOf('二'))
  await pass()
  expect([playing(), chat.page().speakingMessageId]).toEqual([null, null])
})

test('whoever asks for a message learns why it can’t be heard; of the others nobody speaks', async () => {
  const { app, chat, hear, pass, messageOf } = await startListening()
  app.server.setSpeechStatus('failed')
  await hear('a', '一')
  // The automatic attempt has failed by now. It is marked as heard without a toast, and only the
  // two requests below give one each.
  expect(app.toasts).toEqual([])
  void chat.readMessageAloud(messageOf('一'))
  await pass()
  app.server.setSpeechStatus('ready')
  void chat.readMessageAloud(messageOf('一'))
  await pass()
  app.player.fail()
  await pass()
  expect(app.toasts).toEqual(['语音生成失败，请稍后再试', '语音播放失败'])
})

test.each([
  { name: 'a sound that a call cuts off', seconds: 3, said: ['a:0', 'b:0'], toasts: [] },
  { name: 'a sound that never comes', seconds: 0, said: ['a:0', 'a:1', 'b:0'], toasts: ['语音播放失败'] },
])('after $name, later answers are said', async ({ seconds, said, toasts }) => {
  const { app, chat, hear, pass, messageOf, playing } = await startListening()
  app.player.hold(seconds === 0)
  await hear('a', '一', '二')
  app.player.hold()
  // Long enough for two silence limits of 15 s in a row: a sound that never starts fails for a:0
  // and then for a:1. After a sound that had begun, the limit means an interruption, which drops
  // a:1 before it is requested.
  await pass(40)
  expect([playing(), chat.page().speakingMessageId]).toEqual([null, null])
  app.player.hold(false)
  await hear('b', '三')
  expect([playing(), app.server.speeches.map(({ messageId }) => messageId)]).toEqual(['speech of b:0', said])

  app.player.hold(seconds === 0)
  void chat.readMessageAloud(messageOf('一'))
  await pass(seconds)
  app.player.hold()
  await pass(20)
  expect([playing(), app.toasts]).toEqual([null, toasts])
})

test('an answer that comes during a call is said after it, though each is a single message', async () => {
  const { app, chat, pass, playing } = await startListening()
  const hear = async (runId: string) => {
    await chat.write(`问${runId}`)
    app.server.streams.at(-1)?.receive(...singleReply(['先看卦象。'], { runId }))
    app.server.streams.at(-1)?.onDone()
    await pass(3)
  }
  await hear('a')
  const cutOff = playing()
  app.player.hold()
  await hear('b')
  // With the 3 s inside hear this makes 15 s without progress: enough to give up a, too little to
  // give up b. Ids without a segment are answers of their own, so dropping a leaves b in the
  // queue.
  await pass(12)
  expect([cutOff, playing()]).toEqual(['speech of a', 'speech of b'])
})

test('while the user speaks the master is silent; what he says meanwhile comes after', async () => {
  const { app, chat, hear, pass, playing } = await startListening()
  await hear('a', '一', '二')
  // Silences before the recorder is loaded and marks a:1 as heard, so it doesn't start once the
  // press is over.
  chat.startVoicePress(700)
  expect(playing()).toBeNull()
  app.clock.advance(0)
  chat.cancelVoiceRecording()
  await pass()
  expect(playing()).toBeNull()
  await hear('b', '三')
  expect(playing()).toBe('speech of b:0')
})

test('what the server may yet take back is cut off, and said again once it is settled', async () => {
  const { app, chat, pass, playing } = await startListening()
  // Moves the clock on from the moment of arming: a message of a run not known by then is new only
  // if it was created strictly later.
  await pass(1)
  await chat.write('问')
  const stream = app.server.streams.at(-1)
  // The first frame is held back, so the text is spoken although its last frame is missing. Once
  // it arrives, the run is withheld and the speech is cut off, but not marked as heard, so it can
  // return.
  const [negotiated, ...frames] = masterReply(['先说一句'], { runId: 'a', mid: stream?.body.mid as string })
  if (!negotiated) throw new Error('The reply has no beginning')
  stream?.receive(...frames.slice(0, -1))
  await pass()
  expect(playing()).toBe('speech of a:0')
  stream?.receive(negotiated)
  await chat.write('再问')
  expect(playing()).toBeNull()
  stream?.receive(...frames.slice(-1))
  await pass()
  expect(playing()).toBe('speech of a:0')
})

test.each([
  { name: 'in several messages', reply: masterReply },
  { name: 'in a single one', reply: singleReply },
])('what a reload brings back at once $name has been heard before', async ({ reply }) => {
  const { app, chat, pass, playing } = await startListening()
  // Leaves the stored "on" alone, so the voice is armed again on the reopened page.
  chat.close()
  app.server.setRuns({ runId: 'a' }, [{ runId: 'a', mid: 'user-1' }])
  await app.open()
  const replay = app.server.streams.at(-1)
  const [frames, later] = [reply(['一'], { runId: 'a' }), masterReply(['二'], { runId: 'b' })]
  replay?.receive(...frames)
  await pass(4)
  expect(playing()).toBeNull()
  await pass()
  // Comes through the same stream 12 s later: only the replayed run is muted, not what follows it.
  replay?.receive(...later)
  replay?.onDone()
  await pass()
  expect(playing()).toBe('speech of b:0')
})

test('nothing is said for a conversation that was left, or once help has taken over', async () => {
  const { app, chat, hear, playing } = await startListening()
  app.server.conversations.push({ id: 'other' })
  await hear('a', '一')
  app.state().setIntervention({ kind: 'crisis', message: '', referrals: [] })
  expect(playing()).toBeNull()
  // The cut-off a:0 was marked as heard when help took over, so lifting that doesn't bring it
  // back.
  app.state().setIntervention(null)
  await hear('b', '二')
  expect(playing()).toBe('speech of b:0')
  await chat.switchTo('other')
  expect(playing()).toBeNull()
})

test('the server is spared the text of a very long message', async () => {
  const { app, hear } = await startListening()
  await hear('a', '短')
  // Without this, a:0 would keep the word and b:0 would wait in the queue, never requested.
  app.player.end()
  // One character above the limit of 4000, so the request goes out without the text.
  await hear('b', '长'.repeat(4001))
  expect(app.server.speeches.map(({ clientText }) => clientText?.length)).toEqual([1, undefined])
})

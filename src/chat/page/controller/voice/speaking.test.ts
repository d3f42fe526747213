import { beforeEach, expect, test, vi } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'

/**
 * Shared by all tests here, which is why `beforeEach` resets it: a refusal or a pending answer set
 * in one test would otherwise reach the next.
 */
const getUserMedia = vi.fn()

// The microphone is granted unless a test says otherwise. Vitest runs the returned function after
// each test, which puts the real `navigator` back.
beforeEach(() => {
  getUserMedia.mockReset().mockResolvedValue({ getTracks: () => [] })
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
  return () => vi.unstubAllGlobals()
})

/**
 * `heard` is what successive transcriptions answer, in order. The import waits for the same module
 * that the switch to voice mode makes the page load, so the first press finds it ready.
 */
async function startSpeaking(...heard: string[]) {
  const app = await startChatPage()
  app.server.heard.push(...heard)
  const chat = await app.open()
  chat.toggleVoiceInputMode()
  // Its code arrives.
  await import('./speaking/createSpeaking.ts')
  await app.settle()
  // The clock moves only after the start has settled, so `holdMs` is the length of the recording.
  // 700 is the height at which the finger goes down; later moves are measured from it.
  const press = async (holdMs: number) => {
    chat.startVoicePress(700)
    await app.settle()
    app.clock.advance(holdMs)
  }
  const seen = () => chat.page().messages.map(({ text }) => text)
  return { app, chat, press, seen }
}

test('what is said becomes one message, which stays where its bubble was', async () => {
  const { app, chat, press, seen } = await startSpeaking('最近睡不好。')
  await press(800)
  expect([chat.page().talk, app.recorder.isRecording()]).toEqual(['recording', true])

  // With the transcription held, the bubble stays at its interim label and can be looked at. The
  // sound has been played by then, as it belongs to the finished recording and not to the answer.
  const release = app.server.hold('transcribeVoiceMessage')
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.sounds]).toEqual([['正在转写语音'], ['voice-send']])
  // Holding the next call too shows the short state in between: the words already stand in the
  // bubble, but no message has been accepted yet.
  const releaseMessage = app.server.hold('sendConversationMessage')
  release()
  await app.settle()
  expect(chat.page().messages).toMatchObject([{ text: '最近睡不好。', voiceStatus: 'transcribed' }])
  releaseMessage()
  await app.settle()
  expect([seen(), app.server.streams[0]?.body.text]).toEqual([['最近睡不好。'], '最近睡不好。'])
  // The recording is let go once its words have arrived.
  expect(app.recorder.kept.size).toBe(0)
})

// Both sides of the limit: 799 ms is below 800 and fails before the upload, with a toast. 800 ms
// passes and is transcribed, but two spaces trim to nothing, and silence is no reason to bother
// the user.
test.each([
  { name: 'is too short', holdMs: 799, told: ['说话时间太短'] },
  { name: 'holds no words', holdMs: 800, told: [] },
])('a recording that $name sends nothing', async ({ holdMs, told }) => {
  const { app, chat, press, seen } = await startSpeaking('  ')
  await press(holdMs)
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.toasts, app.recorder.kept.size]).toEqual([[], told, 0])
})

test('a tap that ends before the microphone is open was too short', async () => {
  const { app, chat, press } = await startSpeaking()
  // The recorder's start stays pending until `release`, so the finish comes while no microphone is
  // open. The turn then cancels instead of stopping, has no audio, and counts as 0 ms long.
  const release = app.recorder.hold()
  await press(100)
  chat.finishVoiceRecording()
  release()
  await app.settle()
  expect([app.toasts, app.recorder.isRecording()]).toEqual([['说话时间太短'], false])
})

test('a finger that lifts to answer the permission question records nothing', async () => {
  const { app, chat, press } = await startSpeaking()
  let allow = (_: unknown) => {}
  // The permission question stays open until `allow` is called. The press is cancelled first, so
  // the late yes must neither start a recording nor leave a toast.
  getUserMedia.mockReturnValue(new Promise(resolve => (allow = resolve)))
  await press(2000)
  chat.cancelVoiceRecording()
  allow({ getTracks: () => [] })
  await app.settle()
  expect([app.recorder.isRecording(), chat.page().talk, app.toasts]).toEqual([false, 'idle', []])
})

test('a microphone that was allowed once isn’t opened again to ask, whichever visit to the chat it is', async () => {
  const { app, chat, press } = await startSpeaking()
  await press(1000)
  chat.close()
  // Opening the chat anew gives another controller; the count of one call shows that the
  // permission outlives the first.
  const again = await app.open()
  again.startVoicePress(700)
  await app.settle()
  expect([again.page().talk, getUserMedia.mock.calls.length]).toEqual(['recording', 1])
})

test('without a microphone typing goes on', async () => {
  const { app, chat, press } = await startSpeaking()
  // A refusal ends the press at once. The finish that follows when the finger lifts finds nothing
  // to send, and going back to the text field still works.
  getUserMedia.mockRejectedValue(new Error('NotAllowedError'))
  await press(900)
  expect([chat.page().talk, app.toasts]).toEqual(['idle', ['录音启动失败']])
  chat.finishVoiceRecording()
  chat.toggleVoiceInputMode()
  expect(await chat.write('那就写吧')).toBe(true)
})

// The finger starts at 700: at 627 it is 73 px up, which cancels, and at 630 it is 70 px up, which
// records again. What counts is where it is on release, not how far it has been.
test('more than 72 px up cancels, until the finger comes back', async () => {
  const { app, chat, press, seen } = await startSpeaking('说完了')
  await press(1000)
  chat.trackVoicePressMove(627)
  expect(chat.page().talk).toBe('canceling')
  chat.trackVoicePressMove(630)
  expect(chat.page().talk).toBe('recording')
  chat.finishVoiceRecording()
  await app.settle()
  expect(seen()).toEqual(['说完了'])

  // No second transcript is queued: this recording is cancelled by the release at 627, so the list
  // keeps only the first sentence.
  await press(1000)
  chat.trackVoicePressMove(627)
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.toasts, app.recorder.isRecording()]).toEqual([['说完了'], ['已取消发送'], false])
})

test('words that could not be sent are offered again above the button that hides the text field', async () => {
  const { app, chat, press, seen } = await startSpeaking('听我说')
  // The transcription succeeds here and only the message fails, so the retry holds text instead of
  // a recording. It must not go into the composer, whose field is hidden in voice mode.
  app.server.fail('sendConversationMessage', new Error('断线了'))
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.state().composing, app.state().pendingSendRetry?.text]).toEqual([[], '', '听我说'])
  app.server.fail('sendConversationMessage', null)
  expect(await chat.retryPendingSend()).toBe(true)
  expect(seen()).toEqual(['听我说'])
})

test('a text that comes back to the composer brings its field along', async () => {
  const { app, chat } = await startSpeaking()
  // Text in the composer overrules voice mode at once, and showing the page again doesn't change
  // that. Once the text is gone, the next `pageShown` brings voice mode back, so the user's choice
  // was only set aside.
  app.state().setComposing('没写完的话')
  expect(chat.page().isVoiceInput).toBe(false)
  chat.pageShown()
  await app.settle()
  expect(chat.page().isVoiceInput).toBe(false)
  app.state().setComposing('')
  chat.pageShown()
  await app.settle()
  expect(chat.page().isVoiceInput).toBe(true)
})

test('what the master waits for is answered by what is said', async () => {
  const { app, chat, press, seen } = await startSpeaking('问前程')
  // An open question takes the spoken words as its answer: they lead to the confirmation, and no
  // message stream is started.
  app
    .state()
    .setPendingAskInput({ toolUseId: 'ask', hint: '想问什么？', responseKey: 'text', ritualMinggua: true })
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.state().pendingLiuyaoConfirm?.question]).toEqual([['问前程'], '问前程'])
  expect(app.server.streams).toEqual([])
})

test('an answer that got lost costs nobody their words', async () => {
  // Two transcripts are queued because the request goes out twice: the answer to the first is
  // lost, and the second brings the words without the user noticing.
  const { app, chat, press, seen } = await startSpeaking('', '还在')
  app.server.loseAnswer('transcribeVoiceMessage')
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.toasts]).toEqual([['还在'], []])
})

test('a sentence that could not be sent needn’t be said again', async () => {
  const { app, chat, press, seen } = await startSpeaking('听我说')
  // Here the transcription itself fails, so what is offered again is the recording. A retry that
  // fails leaves it in place; the one that succeeds clears the offer and lets the recording go.
  app.server.fail('transcribeVoiceMessage', new HttpError('network', ''))
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  expect([seen(), app.toasts, app.state().pendingSendRetry?.media]).toEqual([[], ['语音发送失败'], 'voice'])
  expect(await chat.retryPendingSend()).toBe(false)
  app.server.fail('transcribeVoiceMessage', null)
  expect(await chat.retryPendingSend()).toBe(true)
  expect([seen(), app.state().pendingSendRetry, app.recorder.kept.size]).toEqual([['听我说'], null, 0])
})

test('what was said just before leaving the chat is there on return', async () => {
  const { app, chat, press } = await startSpeaking('听我说')
  // The answer comes only after the page has been closed and opened again, so the words have to
  // reach the conversation without the page that recorded them.
  const release = app.server.hold('transcribeVoiceMessage')
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  chat.close()
  await app.open()
  release()
  await app.settle()
  expect(app.texts()).toEqual(['听我说'])
})

test('words reach the conversation they were said in, and the next ones needn’t wait', async () => {
  const { app, chat, press, seen } = await startSpeaking('一', '二')
  app.server.conversations.push({ id: 'other' })
  // Both sentences are recorded while the first transcription is held, and the conversation is
  // switched before either arrives. They must still go to `main`, first 一 and then 二, and the page
  // showing `other` must not display them.
  const release = app.server.hold('transcribeVoiceMessage')
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  await chat.switchTo('other')
  release()
  await app.settle()
  expect(app.server.streams.map(({ body }) => `${body.conversationId}: ${body.text}`)).toEqual([
    'main: 一',
    'main: 二',
  ])
  expect(seen()).toEqual([])
})

// The press is never finished in any of these cases, so leaving has to cancel it: the microphone
// closes and nothing is transcribed.
test.each(['leaves the conversation', 'closes the page', 'logs out'])(
  'the microphone is off once the user %s',
  async what => {
    const { app, chat, press } = await startSpeaking()
    app.server.conversations.push({ id: 'other' })
    await press(1000)
    if (what === 'closes the page') chat.close()
    else if (what === 'logs out') app.logout()
    else await chat.switchTo('other')
    await app.settle()
    expect([app.recorder.isRecording(), app.server.calls.includes('transcribeVoiceMessage')]).toEqual([
      false,
      false,
    ])
  },
)

test('nothing is understood for the next person', async () => {
  const { app, chat, press, seen } = await startSpeaking('秘密')
  // The upload is still on its way when the user changes. Its end must not lead to a transcription
  // under the new login, nor to a toast or a retry that shows the next person what was said.
  const release = app.holdUploads()
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  app.logout()
  app.login.getState().setSession('other', 'token', 'refresh')
  release()
  await app.settle()
  expect([seen(), app.toasts, app.server.calls.includes('transcribeVoiceMessage')]).toEqual([[], [], false])
  expect(app.state().pendingSendRetry).toBeNull()
  // The recording wasn't lost: it is offered again as soon as its own author is back.
  app.login.getState().setSession('human', 'token', 'refresh')
  await app.settle()
  expect(app.state().pendingSendRetry?.media).toBe('voice')
})

test('a banned user is told so once', async () => {
  const { app, chat, press } = await startSpeaking()
  // The notice shows the reason without the code in front of it, and it takes the place of the
  // usual failure toast.
  const body = { code: 'ACCOUNT_BANNED', message: 'ACCOUNT_BANNED：骂人' }
  app.server.fail('transcribeVoiceMessage', new HttpError('http', 'HTTP 403', { status: 403, body }))
  await press(1000)
  chat.finishVoiceRecording()
  await app.settle()
  expect([app.login.getState().bannedNotice, app.toasts]).toEqual(['骂人', []])
})

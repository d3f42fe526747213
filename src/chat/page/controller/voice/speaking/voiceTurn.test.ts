/*
 * Tests the turn controller without a page, and the choice of file format. `startTurn` builds a
 * controller whose upload waits until the test calls `upload`, and notes each phase, upload target
 * and transcription request. That lets a test cancel in the middle of a turn and compare what was
 * asked before and after.
 */
import { expect, test } from 'vitest'
import type { VoiceAudio } from '@/api/voiceEndpoints.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { fakeRecorder } from '../../testing/fakeRecorder.ts'
import { createVoiceTurnController } from './createVoiceTurnController.ts'
import { voiceFormatOf } from './voiceFormats.ts'

const audioRef: VoiceAudio = {
  attachmentFileId: 'file',
  mimeType: 'audio/webm',
  codec: 'opus',
  durationMs: 900,
}
/**
 * The empty `conversationId` is deliberate: it must not reach the upload or the request.
 */
const draft = { spaceId: 'space', draftId: 'draft', conversationId: '', idempotencyKey: 'key', channel: 'h5' }

/**
 * `requests` gets the upload target first and the transcription request second, so its length
 * tells how far a turn came.
 */
function startTurn() {
  const phases: string[] = []
  const requests: unknown[] = []
  let upload = () => {}
  const uploaded = new Promise<void>(resolve => {
    upload = resolve
  })
  const turn = createVoiceTurnController({
    recorder: fakeRecorder(fakeClock()),
    uploadAudio: (_, target) => {
      requests.push(target)
      return uploaded.then(() => audioRef)
    },
    createTurn: async request => request,
    transcribeAudio: async request => {
      requests.push(request)
      return { transcript: '好' }
    },
    onStateChange: ({ phase }) => phases.push(phase),
  })
  return { turn, phases, requests, upload }
}

test('a turn records, uploads and waits, with the draft’s id alone', async () => {
  const { turn, phases, requests, upload } = startTurn()
  await turn.startRecording()
  // Starting twice changes nothing, which is why `recording` appears only once in the phases.
  await turn.startRecording()
  const answer = turn.finishAndTranscribe(draft)
  upload()
  expect(await answer).toEqual({ transcript: '好' })
  expect(phases).toEqual(['recording', 'uploading', 'awaiting', 'idle'])
  const target = { spaceId: 'space', draftId: 'draft' }
  expect(requests).toEqual([target, { ...target, audio: audioRef, idempotencyKey: 'key', channel: 'h5' }])
})

test('what comes for a cancelled turn changes nothing', async () => {
  const { turn, phases, requests, upload } = startTurn()
  await turn.startRecording()
  const answer = turn.finishAndTranscribe(draft)
  // Lets the recorder stop and the upload begin, so that the cancel hits a turn waiting for its
  // upload. One request, the upload target, is then all there may be.
  await new Promise(resolve => setTimeout(resolve))
  await turn.cancel()
  upload()
  expect(await answer).toBeNull()
  expect([phases.at(-1), requests.length]).toEqual(['idle', 1])
})

test('the server can answer the recording itself', async () => {
  const { turn, upload } = startTurn()
  await turn.startRecording()
  const spoken = { ...draft, conversationId: 'main', agentInstanceId: 'master', ttsEnabled: false }
  const answer = turn.finishAndSend(spoken)
  upload()
  expect(await answer).toMatchObject({ conversationId: 'main', audio: audioRef, ttsEnabled: false })
  // The first finish has brought the turn back to idle, so another needs a new recording.
  await expect(turn.finishAndSend(spoken)).rejects.toThrow('finishAndSend 仅可在 recording 相位调用')
})

// Parameters after the semicolon, capitals and spaces don't matter. A type that isn't listed gets
// the fallback pair.
test.each([
  ['audio/webm;codecs=opus', 'webm', 'opus'],
  ['Audio/MP4 ', 'm4a', 'aac'],
  ['audio/flac', 'webm', 'mp3'],
])('%s is sent as .%s in %s', (mimeType, extension, codec) => {
  expect(voiceFormatOf(mimeType)).toEqual({ extension, codec })
})

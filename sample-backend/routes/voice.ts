/*
 * Stands in for speech recognition and speech output: no audio is read, and each transcript comes
 * from a fixed list unless a switch asks for a failure or a crisis.
 */
import { Hono } from 'hono'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl } from '../core/ownUrl.ts'
import { refusal } from '../core/refusal.ts'
import { refuseBanned } from '../core/refuseBanned.ts'
import { CRISIS } from '../runs/troubles.ts'
import { spokenClip } from '../samples/speech.ts'

const HEARD = ['最近总是睡不好，心里压着事。', '老师，帮我看看今年的财运。', '我该不该换工作？']

export const voiceRoutes = new Hono<BackendEnv>()
  .post('/voice/transcriptions', c => {
    refuseBanned(c)
    const { switches, chat } = c.get('account')
    if (switches.isOn('noSpeech')) throw refusal(422, 'VOICE_STT_NO_SPEECH', '没有听清，再说一次吧')
    if (switches.value('script') === 'crisis')
      return c.json<Answer<'transcribeVoiceMessage'>>({ intervention: CRISIS })
    // The count of runs picks the sentence, so it changes as the chat goes on: with 4 runs, 4 % 3
    // = 1 gives the second.
    return c.json<Answer<'transcribeVoiceMessage'>>({ transcript: HEARD[chat.runs.size % HEARD.length] })
  })
  .post('/voice/messages/:message/tts', c => {
    const { files, userId } = c.get('account')
    // Each call stores a new clip, whatever the message says.
    const clip = files.add(spokenClip(), 'audio/wav', `voice-${userId}`)
    return c.json<Answer<'createVoiceMessageTts'>>({
      tts: { status: 'ready', playback: { downloadUrl: fileUrl(c, clip.id) } },
    })
  })

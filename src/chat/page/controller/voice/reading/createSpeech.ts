import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { AudioPlayer } from '@/platform/audio/audioPlayer.ts'
import type { ChatControllerContext } from '../../ChatControllerContext.ts'

const TTS_CLIENT_TEXT_MAX = 4000
/** A slow line needs its time, and so does a short sound of another app. */
const MAX_SILENCE_MS = 15_000

/**
 * "unavailable": the server has no speech for it. "failed": it can't be played here. "interrupted": something else took
 * the sound, such as a call.
 */
export type SpeechEnd = 'heard' | 'unavailable' | 'failed' | 'interrupted'

interface SpeechOptions {
  signal: AbortSignal
  /** Asked again when the speech is there: the message may have been withdrawn meanwhile. */
  mayPlay: () => boolean
}

/** Has the master say a message, and ends when he has, or with the signal. */
export function createSpeech(
  { clock, quietApi }: Pick<ChatControllerContext, 'clock' | 'quietApi'>,
  player: AudioPlayer,
) {
  function playToEnd(url: string, signal: AbortSignal): Promise<SpeechEnd> {
    return new Promise(resolve => {
      const end = (how: SpeechEnd) => {
        for (const stop of stops) stop()
        stopWaiting()
        signal.removeEventListener('abort', cutOff)
        resolve(how)
      }
      const stopPlayer = (how: SpeechEnd) => {
        void player.stop()
        end(how)
      }
      const cutOff = () => stopPlayer('heard')
      // Nothing tells of a sound that never arrives, or that the phone has paused for good.
      let stopWaiting = clock.after(MAX_SILENCE_MS, () => stopPlayer('failed'))
      const stops = [
        player.onEnded(() => end('heard')),
        player.onError(() => end('failed')),
        player.onProgress(positionMs => {
          if (positionMs === 0) return
          stopWaiting()
          stopWaiting = clock.after(MAX_SILENCE_MS, () => stopPlayer('interrupted'))
        }),
      ]
      signal.addEventListener('abort', cutOff)
      player.play(url).catch(() => end('failed'))
    })
  }

  return async function speak(
    { id, text }: ChatMessageRecord,
    { workspaceId: spaceId, conversationId, agentInstanceId }: ChatBinding,
    { signal, mayPlay }: SpeechOptions,
  ): Promise<SpeechEnd> {
    const { tts } = await quietApi.createVoiceMessageTts({
      spaceId,
      conversationId,
      agentInstanceId,
      messageId: id,
      idempotencyKey: `message-tts-${id}`,
      channel: 'h5',
      clientText: text.length <= TTS_CLIENT_TEXT_MAX ? text : undefined,
      signal,
    })
    const url = tts.status === 'ready' && tts.playback?.downloadUrl
    if (!url) return 'unavailable'
    return signal.aborted || !mayPlay() ? 'heard' : playToEnd(url, signal)
  }
}

import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { AudioPlayer } from '@/platform/audio/audioPlayer.ts'
import type { ChatControllerContext } from '../../ChatControllerContext.ts'

const TTS_CLIENT_TEXT_MAX = 4000

/** "unavailable": the server has no speech for it. "failed": it can't be played here. */
export type SpeechEnd = 'heard' | 'unavailable' | 'failed'

interface SpeechOptions {
  signal: AbortSignal
  /** Asked again when the speech is there: the message may have been withdrawn meanwhile. */
  mayPlay: () => boolean
}

/** Has the master say a message, and ends when he has, or with the signal. */
export function createSpeech({ quietApi }: Pick<ChatControllerContext, 'quietApi'>, player: AudioPlayer) {
  function playToEnd(url: string, signal: AbortSignal): Promise<SpeechEnd> {
    return new Promise(resolve => {
      const end = (how: SpeechEnd) => {
        for (const stop of stops) stop()
        signal.removeEventListener('abort', stopPlayer)
        resolve(how)
      }
      const stopPlayer = () => {
        void player.stop()
        end('heard')
      }
      const stops = [player.onEnded(() => end('heard')), player.onError(() => end('failed'))]
      signal.addEventListener('abort', stopPlayer)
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

/*
 * Turns a press of the voice button into a message: each press gets its own turn controller, which
 * records, uploads and transcribes, and `deliver` shows the bubble and sends the words on. Several
 * deliveries can run at once, but each waits for the one before it prior to sending, so the
 * sentences keep their order. `turn` is the press that the page currently shows and `lastFinish`
 * the end of that chain. A recording long enough to send is kept as an unsent message before its
 * upload, so a failure gives it back and `finishAgain` can take it through the same steps. `start`
 * has to come before `finish` or `cancel`.
 */
import { isAccountBannedError } from '@/api/failures/requestFailures.ts'
import { sendTwice } from '@/api/failures/sendTwice.ts'
import type { Transcription, TranscriptionRequest } from '@/api/voiceEndpoints.ts'
import { bannedNoticeText } from '@/chat/engine/messages/bannedNoticeText.ts'
import type { VoiceStatus } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { isNoSpeechError } from '@/chat/engine/messages/chatErrors.ts'
import { parseIntervention } from '@/chat/engine/messages/parseIntervention.ts'
import type { AudioRecorder } from '@/platform/audio/audioRecorder.ts'
import { VoiceRecordingTooShortError } from '@/shared/chat/VoiceRecordingTooShortError.ts'
import { useVoiceStore } from '@/state/voiceStore.ts'
import type { ChatControllerContext } from '../../ChatControllerContext.ts'
import type { ChatHistory } from '../../history/createHistory.ts'
import type { ChatSending } from '../../sending/createSending.ts'
import type { UnsentMessage, UnsentRecording } from '../../sending/createUnsentMessages.ts'
import type { Destination } from '../../sending/unsentOnPage.ts'
import { createUploadAudio } from './createUploadAudio.ts'
import { createVoiceTurnController, type VoiceTurnProgress } from './createVoiceTurnController.ts'

/**
 * Inclusive: 800 ms is sent, 799 ms is not. The same limit decides which recordings the turn may
 * discard by itself.
 */
const VOICE_MIN_DURATION_MS = 800
const SPOKEN_SCROLL_DELAY_MS = 20

export type Speaking = ReturnType<typeof createSpeaking>

interface SpeakingNeeds {
  recorder: AudioRecorder
  history: ChatHistory
  sending: ChatSending
}

/** What the user says, from the microphone to the message. */
export function createSpeaking(
  context: ChatControllerContext,
  { recorder, history, sending }: SpeakingNeeds,
) {
  const { chat, chatSounds, clock, ensureShellMicPermission, login, notifier, outbox, quietApi } = context
  const uploadAudio = createUploadAudio(context)
  // `finish` hands the current turn over as an argument, so a later press can replace `turn` while
  // the earlier delivery goes on with its own.
  let turn = newTurn()
  let lastFinish: Promise<unknown> = Promise.resolve()

  /** Each press has its own: the next sentence needn't wait until the one before has arrived. */
  function newTurn(source: Pick<AudioRecorder, 'start' | 'stop' | 'cancel'> = recorder) {
    // Taken when the press begins, because the login can change during the upload. If the author
    // has gone, the transcription answers with nothing and sends no request, and `deliver` then
    // treats the turn as failed.
    const author = context.currentUser()
    /** Nobody wants to say it all again because an answer got lost: the key makes a second request harmless. */
    const transcribeAudio = (request: TranscriptionRequest) =>
      sendTwice(
        async (): Promise<Transcription> => (author.isHere() ? quietApi.transcribeVoiceMessage(request) : {}),
      )
    const own = createVoiceTurnController({
      recorder: {
        ...source,
        // A longer one is kept until its words have arrived.
        discard(audio) {
          // The controller discards whatever it recorded, even after a failure. Letting go of a
          // longer recording here would leave nothing to retry.
          if (audio.durationMs < VOICE_MIN_DURATION_MS) recorder.discard(audio)
        },
      },
      uploadAudio,
      createTurn: quietApi.createVoiceMessageTurn,
      transcribeAudio,
      onStateChange(state) {
        // Only the latest press may set the phase on the page. Without this check, an earlier turn
        // that becomes idle would end the display of a recording in progress. The turns of
        // `finishAgain` never show a phase for the same reason.
        if (own === turn) useVoiceStore.getState().setPhase(state)
      },
    })
    return own
  }

  function tell(error: unknown) {
    if (isAccountBannedError(error)) login.getState().setBannedNotice(bannedNoticeText(error))
    else if (error instanceof VoiceRecordingTooShortError) notifier.toast('说话时间太短')
    else if (!isNoSpeechError(error)) notifier.toast('语音发送失败')
  }

  /** `again`: what couldn't be sent before. */
  async function deliver(
    own: typeof turn,
    to: Destination,
    earlier: Promise<unknown>,
    again?: UnsentMessage,
  ) {
    const author = context.currentUser()
    // A retry reuses its first key, so the server can tell that it is the same recording. A new
    // one at clock time 5000 gets the key `voice-5000` and the bubble id
    // `voice-pending-voice-5000`.
    const idempotencyKey = again?.recording?.idempotencyKey ?? `voice-${clock.now()}`
    const id = `voice-pending-${idempotencyKey}`
    // Has no content: the object itself identifies the bubble in every call about it, while its
    // text and status change.
    const bubble = {}
    const label = (text: string, voiceStatus: VoiceStatus) =>
      history.changeOutgoing(bubble, { text, voiceStatus })
    let kept = again

    function showProgress(progress: VoiceTurnProgress) {
      if (progress.phase === 'transcribing_audio') label('正在转写语音', 'transcribing')
      // A blank transcript trims to an empty string, so the bubble keeps its interim label instead
      // of turning empty.
      const transcript = progress.phase === 'transcribed' && progress.transcript?.trim()
      if (transcript) label(transcript, 'transcribed')
    }

    try {
      const answer = await own.finishAndTranscribe({
        spaceId: to.workspaceId,
        ...(to.kind === 'draft' ? { draftId: to.draftId } : { conversationId: to.conversationId }),
        channel: 'h5',
        idempotencyKey,
        minDurationMs: VOICE_MIN_DURATION_MS,
        // Runs after the length check and before the upload, so a short tap shows no bubble and a
        // failed upload already has its recording kept. On a retry `kept` is set, and no second
        // entry is made.
        onRecordingReady(audio) {
          const discard = () => recorder.discard(audio)
          kept ??= sending.keep({ author, media: 'voice', recording: { audio, idempotencyKey, discard } }, to)
          history.showOutgoing(bubble, { id, text: '正在上传语音', voiceStatus: 'uploading' })
          chatSounds.play('voice-send')
          history.stickSoon(SPOKEN_SCROLL_DELAY_MS)
        },
        onProgress: showProgress,
      })
      // Keeps the order of the sentences. Failures of the earlier one are caught in its own
      // `deliver`, so it can delay this one but not stop it.
      await earlier
      // Goes to the `catch` below, which gives the recording back and, as the author is gone, says
      // nothing.
      if (!author.isHere()) throw new Error()
      if (kept) outbox.messages.remove(kept)
      const { intervention, transcript = '' } = answer ?? {}
      if (!intervention) await sending.sendSpokenText(transcript.trim(), to, bubble)
      else if (sending.isShown(to)) chat.getState().setIntervention(parseIntervention(intervention))
    } catch (error) {
      if (kept) sending.giveBack(kept, error)
      if (author.isHere()) tell(error)
    } finally {
      // Whether sent, failed or empty, the interim bubble goes.
      history.endOutgoing(bubble)
      history.refresh()
    }
  }

  function send(own: typeof turn, to: Destination, again?: UnsentMessage) {
    // Reads `lastFinish` before the next line replaces it: a third sentence waits for the second,
    // which waits for the first.
    const delivered = deliver(own, to, lastFinish, again)
    lastFinish = delivered
    // Whoever comes back to the conversation meanwhile finds the words once they have arrived.
    if (to.kind === 'conversation') outbox.add(to.conversationId, delivered, { isUpload: true })
    return delivered
  }

  return {
    /** False while the system still asks the user. Rejects when there is no microphone to use. */
    async mayRecord(): Promise<boolean> {
      // The shell's permission comes first, then the recorder's own. A recorder that has no
      // question to ask counts as allowed.
      await ensureShellMicPermission()
      return (await recorder.ensurePermission?.()) ?? true
    },
    start() {
      turn = newTurn()
      return turn.startRecording()
    },
    cancel: () => turn.cancel(),

    /** The words go where they were meant to go, whatever the page shows by then, and in their order. */
    finish: (to: Destination) => send(turn, to),
    /** What was recorded before, under the same key. */
    async finishAgain(message: UnsentRecording, to: Destination) {
      const { audio } = message.recording
      // Plays the part of a microphone whose recording is already there. The turn still has to be
      // started, since it can only be finished while recording.
      const again = newTurn({ start: async () => {}, stop: async () => audio, cancel: async () => {} })
      await again.startRecording()
      return send(again, to, message)
    },
  }
}

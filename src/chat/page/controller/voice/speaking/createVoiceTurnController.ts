/*
 * Leads one recording at a time through the phases recording, uploading, awaiting and back to
 * idle, or to error. Both ways to finish share `finish`, which stops the recorder, checks the
 * length and uploads, and differ only in what they then ask of the server. Starting and cancelling
 * raise `turnToken`; every step after a wait compares it with the number it began with, and a turn
 * that is no longer current answers null. The phase guards the order of calls: a finish is refused
 * unless a recording is under way.
 */
import type {
  Transcription,
  TranscriptionRequest,
  VoiceAudio,
  VoiceTurnRequest,
} from '@/api/voiceEndpoints.ts'
import type { AudioRecorder, AudioRecording } from '@/platform/audio/audioRecorder.ts'
import { VoiceRecordingTooShortError } from '@/shared/chat/VoiceRecordingTooShortError.ts'
import { type VoiceTurnState, voiceIdlePhase } from '@/state/voiceStore.ts'

/** The conversation, or the draft of one, that a recording belongs to. */
export interface VoiceUploadTarget {
  spaceId: string
  conversationId?: string
  draftId?: string
}

/**
 * Reported in this order. `transcribed` comes only from `finishAndTranscribe`, and its transcript
 * may be undefined.
 */
export type VoiceTurnProgress =
  | { phase: 'recording_ready' | 'uploading_audio'; audio: AudioRecording }
  | { phase: 'creating_turn' | 'transcribing_audio'; audioRef: VoiceAudio }
  | { phase: 'transcribed'; transcript: string | undefined; audioRef: VoiceAudio }

interface FinishOptions {
  minDurationMs?: number
  onRecordingReady?: (recording: AudioRecording) => void
  onProgress?: (progress: VoiceTurnProgress) => void
}

type TurnOptions = Omit<VoiceTurnRequest, 'audio'> & FinishOptions
type TranscribeOptions = Omit<TranscriptionRequest, 'audio' | 'signal'> & FinishOptions

/**
 * `createTurn` and `transcribeAudio` are optional because each serves only one way to finish. A
 * missing one shows up as an error after the upload, when it is needed.
 */
interface VoiceTurnDeps<Turn> {
  recorder: Pick<AudioRecorder, 'start' | 'stop' | 'cancel' | 'discard'>
  uploadAudio(recording: AudioRecording, target: VoiceUploadTarget): Promise<VoiceAudio>
  createTurn?(request: VoiceTurnRequest): Promise<Turn>
  transcribeAudio?(request: TranscriptionRequest): Promise<Transcription>
  onStateChange?(state: VoiceTurnState): void
}

export type VoiceTurnController = ReturnType<typeof createVoiceTurnController>

/**
 * Records, uploads, and has the server understand what was said: one turn at a time. What still comes for a turn
 * that was given up, or for an earlier one, is dropped without a word.
 */
export function createVoiceTurnController<Turn = unknown>({
  recorder,
  uploadAudio,
  createTurn,
  transcribeAudio,
  onStateChange,
}: VoiceTurnDeps<Turn>) {
  let state: VoiceTurnState = voiceIdlePhase
  // Never goes down, so a number once taken can't become current again.
  let turnToken = 0
  /** The turn for which the microphone has opened. */
  let openedToken = 0

  function enter(next: VoiceTurnState) {
    state = next
    onStateChange?.(next)
  }

  // Leaves the turn in the error phase, from which a new recording may start, and returns an
  // `Error` even if something else was thrown.
  function fail(failure: unknown): Error {
    const error = failure instanceof Error ? failure : new Error(String(failure))
    enter({ phase: 'error', error: error.message })
    return error
  }

  async function stopRecording(): Promise<AudioRecording | null> {
    // After the first press `turnToken` is 1, but `openedToken` stays 0 until the recorder has
    // started. A finish in between takes the path below.
    if (openedToken === turnToken) return recorder.stop()
    // A tap ends before the microphone has opened: there is nothing to stop.
    await recorder.cancel()
    return null
  }

  // `understand` gets the uploaded sound and asks the server about it. The result is null if the
  // turn was given up meanwhile; other failures set the error phase and reject.
  async function finish<Result>(
    caller: string,
    target: VoiceUploadTarget,
    { minDurationMs = 0, onRecordingReady, onProgress }: FinishOptions,
    understand: (audioRef: VoiceAudio, isStale: () => boolean) => Promise<Result>,
  ): Promise<Result | null> {
    if (state.phase !== 'recording') throw new Error(`[voice-turn] ${caller} 仅可在 recording 相位调用`)
    // Has to be read before the first wait, or a later turn's number could be taken for this
    // one's.
    const ownToken = turnToken
    const isStale = () => turnToken !== ownToken
    let audio: AudioRecording | null = null
    // Set before the recorder stops, so a second finish during the wait is refused.
    enter({ phase: 'uploading' })
    try {
      audio = await stopRecording()
      if (isStale()) return null
      // No audio counts as 0 ms, which is too short even without a minimum. With a minimum of 800,
      // exactly 800 passes.
      if (!audio || audio.durationMs < minDurationMs) {
        throw new VoiceRecordingTooShortError(audio?.durationMs ?? 0, minDurationMs)
      }
      onRecordingReady?.(audio)
      onProgress?.({ phase: 'recording_ready', audio })
      onProgress?.({ phase: 'uploading_audio', audio })
      const audioRef = await uploadAudio(audio, target)
      if (isStale()) return null
      const result = await understand(audioRef, isStale)
      if (isStale()) return null
      enter(voiceIdlePhase)
      return result
    } catch (failure) {
      // The phase may belong to a newer turn by now, so a late failure must not turn it into an
      // error.
      if (isStale()) return null
      throw fail(failure)
    } finally {
      // Reached on every path once there is audio, also for a turn that was given up. Whether the
      // sound really goes is up to the recorder passed in.
      if (audio) recorder.discard(audio)
    }
  }

  return {
    get current() {
      return state
    },

    async startRecording() {
      // A second start during a turn is ignored without an error.
      if (state.phase !== 'idle' && state.phase !== 'error') return
      turnToken += 1
      const ownToken = turnToken
      // Entered before the microphone is open, so that a quick release can already finish or
      // cancel the turn.
      enter({ phase: 'recording' })
      try {
        await recorder.start()
        openedToken = ownToken
      } catch (failure) {
        // If the turn was cancelled while the microphone was opening, its failure concerns nobody
        // any more.
        if (turnToken === ownToken) throw fail(failure)
      }
    },

    async cancel() {
      // Raised before the wait, so whatever is still under way is outdated at once. The phase
      // becomes idle even if the recorder fails to cancel, unless the token has moved on again.
      turnToken += 1
      const ownToken = turnToken
      try {
        await recorder.cancel()
      } finally {
        if (turnToken === ownToken) enter(voiceIdlePhase)
      }
    },

    /** The server answers the recording itself. */
    finishAndSend({
      minDurationMs,
      onRecordingReady,
      onProgress,
      ...turn
    }: TurnOptions): Promise<Turn | null> {
      const { spaceId, conversationId } = turn
      const options = { minDurationMs, onRecordingReady, onProgress }
      return finish('finishAndSend', { spaceId, conversationId }, options, audioRef => {
        onProgress?.({ phase: 'creating_turn', audioRef })
        enter({ phase: 'awaiting' })
        if (!createTurn) throw new Error('[voice-turn] createTurn dependency is not configured')
        return createTurn({ ...turn, audio: audioRef })
      })
    },

    /** What was said, as text. */
    finishAndTranscribe({
      minDurationMs,
      onRecordingReady,
      onProgress,
      spaceId,
      conversationId,
      draftId,
      ...request
    }: TranscribeOptions): Promise<Transcription | null> {
      // Leaves out empty ids: a `conversationId` of '' with a `draftId` gives a target with the
      // space and the draft alone. The same target goes into the upload and the request.
      const target = { spaceId, ...(conversationId && { conversationId }), ...(draftId && { draftId }) }
      const options = { minDurationMs, onRecordingReady, onProgress }
      return finish('finishAndTranscribe', target, options, async (audioRef, isStale) => {
        enter({ phase: 'awaiting' })
        onProgress?.({ phase: 'transcribing_audio', audioRef })
        if (!transcribeAudio) throw new Error('[voice-turn] transcribeAudio dependency is not configured')
        const answer = await transcribeAudio({ ...request, ...target, audio: audioRef })
        // A cancelled turn must not write its transcript into a bubble; `finish` then turns the
        // answer into null.
        if (!isStale()) onProgress?.({ phase: 'transcribed', transcript: answer.transcript, audioRef })
        return answer
      })
    },
  }
}

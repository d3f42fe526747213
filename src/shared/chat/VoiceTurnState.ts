/** One press of the hold-to-talk control, from the microphone to its words. */
export type VoiceTurnState =
  { phase: 'idle' | 'recording' | 'uploading' | 'awaiting' } | { phase: 'error'; error: string }

export const voiceIdlePhase: VoiceTurnState = { phase: 'idle' }

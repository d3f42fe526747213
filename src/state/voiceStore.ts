/*
 * Holds the phase of the voice turn in memory only, and puts it back to idle when personal data is
 * emptied, as at a logout.
 */
import { createStore } from './createStore.ts'
import { registerPersonalData } from './logout.ts'

/** Where the hold-to-talk turn stands. */
export type VoiceTurnState =
  { phase: 'idle' | 'recording' | 'uploading' | 'awaiting' } | { phase: 'error'; error: string }

/**
 * One shared object, so a reset while already idle leaves phase the same reference.
 */
export const voiceIdlePhase: VoiceTurnState = { phase: 'idle' }

export interface VoiceStore {
  phase: VoiceTurnState
  setPhase(phase: VoiceTurnState): void
  reset(): void
}

export const createVoiceStore = () =>
  createStore<VoiceStore>(
    set => ({
      phase: voiceIdlePhase,
      setPhase: phase => set({ phase }),
      reset: () => set({ phase: voiceIdlePhase }),
    }),
    { name: 'voice' },
  )

export const useVoiceStore = createVoiceStore()
registerPersonalData(() => useVoiceStore.getState().reset())

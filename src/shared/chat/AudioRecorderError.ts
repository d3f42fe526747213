import { asPlainObject } from '../values.ts'

export type AudioRecorderErrorReason = 'auth_denied' | 'system_denied' | 'unknown'

/** A recorder with a permission dialog of its own says why it didn't start; the web recorder can't. */
export class AudioRecorderError extends Error {
  override readonly name = 'AudioRecorderError'
  readonly __tavikAudioRecorderError = true

  constructor(
    readonly reason: AudioRecorderErrorReason,
    readonly rawMessage: string,
  ) {
    super(`[audio-recorder] ${reason}: ${rawMessage}`)
  }
}

/** Tests the mark, since a recorder may come with a copy of the class. */
export function isAudioRecorderError(value: unknown): value is AudioRecorderError {
  return asPlainObject(value)?.__tavikAudioRecorderError === true
}

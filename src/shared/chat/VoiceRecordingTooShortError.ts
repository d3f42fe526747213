/**
 * Carries both durations in milliseconds, so a handler needn't parse them from the message.
 */
export class VoiceRecordingTooShortError extends Error {
  override readonly name = 'VoiceRecordingTooShortError'

  constructor(
    readonly durationMs: number,
    readonly minDurationMs: number,
  ) {
    super(`Voice recording is too short: ${durationMs}ms < ${minDurationMs}ms`)
  }
}

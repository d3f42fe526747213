import type { AudioRecorder } from '@/platform/audio/audioRecorder.ts'
import type { Clock } from '@/shared/clock.ts'

/** Records silence, for as long as the test's clock says. */
export function fakeRecorder(clock: Clock) {
  let startedAtMs: number | null = null
  let opening = Promise.resolve()
  let recordings = 0
  /** Recordings that still take memory. */
  const kept = new Set<string>()

  return {
    kept,
    isRecording: () => startedAtMs !== null,
    async start() {
      startedAtMs = clock.now()
      await opening
    },
    async stop() {
      if (startedAtMs === null) throw new Error('There is no recording to stop')
      const durationMs = clock.now() - startedAtMs
      startedAtMs = null
      recordings += 1
      const uri = `blob:voice-${recordings}`
      kept.add(uri)
      return { uri, durationMs, mimeType: 'audio/webm;codecs=opus' }
    },
    async cancel() {
      startedAtMs = null
    },
    discard: ({ uri }) => void kept.delete(uri),

    /** The microphone takes its time to open, until the answer is called. */
    hold(): () => void {
      let release = () => {}
      opening = new Promise(resolve => {
        release = resolve
      })
      return () => release()
    },
  } satisfies AudioRecorder & Record<string, unknown>
}

import type { AudioPlayer } from '@/platform/audio/audioPlayer.ts'
import type { Clock } from '@/shared/clock.ts'

/** Plays as long as the test wants. */
export function fakePlayer(clock: Clock) {
  const endings = new Set<() => void>()
  const failures = new Set<(event: Event) => void>()
  let playing: string | null = null
  const progress = new Set<(positionMs: number) => void>()
  let isHeld = false
  clock.every(1000, () => {
    if (playing === null || isHeld) return
    for (const tell of [...progress]) tell(1000)
  })

  const listen = <T>(listeners: Set<T>, listener: T) => {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  }

  return {
    /** What is heard now. */
    playing: () => playing,
    /** Another app takes the sound, or the line is dead: nothing more is heard, and nobody is told. */
    hold(isOn = true) {
      isHeld = isOn
    },
    end() {
      playing = null
      for (const tell of [...endings]) tell()
    },
    fail() {
      playing = null
      for (const tell of [...failures]) tell(new Event('error'))
    },

    prepare() {},
    async play(src) {
      playing = src
    },
    async pause() {
      playing = null
    },
    async stop() {
      playing = null
    },
    onEnded: listener => listen(endings, listener),
    onError: listener => listen(failures, listener),
    onProgress: listener => listen(progress, listener),
  } satisfies AudioPlayer & Record<string, unknown>
}

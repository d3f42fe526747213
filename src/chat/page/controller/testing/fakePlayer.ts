import type { AudioPlayer } from '@/platform/audio/audioPlayer.ts'

/** Plays as long as the test wants. */
export function fakePlayer() {
  const endings = new Set<() => void>()
  const failures = new Set<(event: Event) => void>()
  let playing: string | null = null

  const listen = <T>(listeners: Set<T>, listener: T) => {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  }

  return {
    /** What is heard now. */
    playing: () => playing,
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
    onProgress: () => () => {},
  } satisfies AudioPlayer & Record<string, unknown>
}

export interface AudioPlayer {
  /** Called under a tap, it lets Safari play whatever comes later. */
  prepare(): void
  /** Goes on where the same source was paused. Rejects when the browser refuses to play. */
  play(src: string): Promise<void>
  pause(): Promise<void>
  /** Whatever is played next begins at its start. */
  stop(): Promise<void>
  onEnded(callback: () => void): () => void
  onProgress(callback: (positionMs: number) => void): () => void
  onError(callback: (event: Event) => void): () => void
}

/** Plays one sound at a time: all sources share one audio element, made at the first use. */
export function createAudioPlayer(): AudioPlayer {
  let element: HTMLAudioElement | null = null
  let source = ''

  function shared(): HTMLAudioElement | null {
    if (typeof Audio !== 'undefined') element ??= new Audio()
    return element
  }

  function listen(type: 'ended' | 'timeupdate' | 'error', listener: (event: Event) => void) {
    const audio = shared()
    audio?.addEventListener(type, listener)
    return () => audio?.removeEventListener(type, listener)
  }

  return {
    prepare() {
      const audio = shared()
      if (audio?.paused && audio.played.length === 0) audio.load()
    },

    async play(src) {
      const audio = shared()
      if (!audio) return
      // A source that failed to load stays broken until it is set again.
      if (src !== source || audio.error) {
        audio.src = src
        source = src
      }
      await audio.play()
    },

    async pause() {
      shared()?.pause()
    },

    async stop() {
      const audio = shared()
      if (!audio) return
      audio.pause()
      // With its source, the phone lets a sound that a call has cut off go on by itself.
      audio.removeAttribute('src')
      audio.load()
      source = ''
    },

    onEnded: callback => listen('ended', () => callback()),
    onProgress: callback => listen('timeupdate', () => callback(positionMs(shared()))),
    onError: callback => listen('error', callback),
  }
}

export const audioPlayer = createAudioPlayer()

function positionMs(audio: HTMLAudioElement | null): number {
  const seconds = audio?.currentTime ?? 0
  return Number.isFinite(seconds) && seconds > 0 ? Math.round(seconds * 1000) : 0
}

import type { Clock } from '@/shared/clock.ts'

export const DELTA_FLUSH_INTERVAL_MS = 60

interface DeltaBufferOptions {
  clock: Clock
  intervalMs: number
  onFlush(text: string): void
}

export interface DeltaBuffer {
  push(text: string): void
  flush(): void
  /** Drops what wasn't delivered yet. */
  dispose(): void
}

/** Collects pieces of streamed text, so that the page is redrawn at most once an interval. */
export function createDeltaBuffer({ clock, intervalMs, onFlush }: DeltaBufferOptions): DeltaBuffer {
  let pending = ''
  let cancelTimer: (() => void) | null = null

  const stopTimer = () => {
    cancelTimer?.()
    cancelTimer = null
  }
  const flush = () => {
    stopTimer()
    if (!pending) return
    const text = pending
    pending = ''
    onFlush(text)
  }

  return {
    push(text) {
      pending += text
      cancelTimer ??= clock.after(intervalMs, flush)
    },
    flush,
    dispose() {
      stopTimer()
      pending = ''
    },
  }
}

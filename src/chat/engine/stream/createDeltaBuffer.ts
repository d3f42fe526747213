import type { Clock } from '@/shared/clock.ts'
import { createTimer } from '../createTimer.ts'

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
  const timer = createTimer(clock)

  const flush = () => {
    timer.stop()
    if (!pending) return
    const text = pending
    pending = ''
    onFlush(text)
  }

  return {
    push(text) {
      pending += text
      if (!timer.isRunning()) timer.start(intervalMs, flush)
    },
    flush,
    dispose() {
      timer.stop()
      pending = ''
    },
  }
}

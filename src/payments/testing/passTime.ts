import type { FakeClock } from '@/shared/fakeClock.ts'

/** Lets time pass in small steps, with the answers that arrive on the way. */
export async function passTime(clock: FakeClock, ms: number) {
  await answers()
  for (let leftMs = ms; leftMs > 0; leftMs -= 1000) {
    clock.advance(Math.min(1000, leftMs))
    await answers()
  }
}

const answers = () => new Promise(resolve => setImmediate(resolve))

/** Another app comes in front, or ours returns. */
export function moveApp(state: DocumentVisibilityState) {
  Object.defineProperty(document, 'visibilityState', { configurable: true, value: state })
  document.dispatchEvent(new Event('visibilitychange'))
}

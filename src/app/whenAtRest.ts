import { clock } from '@/shared/clock.ts'

/** The page moves in, asks the server and is first touched within this time. */
const ARRIVAL_MS = 1000

/** Runs what no page waits for, once the first one has nothing better to do. */
export function whenAtRest(task: () => void) {
  clock.after(ARRIVAL_MS, () => {
    if ('requestIdleCallback' in window) requestIdleCallback(task, { timeout: ARRIVAL_MS })
    else task()
  })
}

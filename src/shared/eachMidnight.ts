import { clock } from './clock.ts'

/** Where the user is, until the answer is called. */
export function eachMidnight(task: () => void): () => void {
  let cancel = () => {}
  function waitForNext() {
    const midnight = new Date(clock.now()).setHours(24, 0, 0, 0)
    cancel = clock.after(midnight - clock.now(), () => {
      task()
      waitForNext()
    })
  }
  waitForNext()
  return () => cancel()
}

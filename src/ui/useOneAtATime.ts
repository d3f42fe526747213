import { useRef, useState } from 'react'

/** Ignores a task while the last one runs: two taps in one frame are one request. */
export function useOneAtATime() {
  const [isRunning, setRunning] = useState(false)
  const running = useRef(false)

  async function run(task: () => Promise<unknown>) {
    if (running.current) return
    running.current = true
    setRunning(true)
    try {
      await task()
    } finally {
      running.current = false
      setRunning(false)
    }
  }

  return { isRunning, run }
}

import { type Clock, clock as systemClock } from '@/shared/clock.ts'

/** Runs `callback` each time the app comes back to the front. */
export const onAppShow = (callback: () => void) => onVisibility('visible', callback)

/** Runs `callback` each time the app goes to the back. */
export const onAppHide = (callback: () => void) => onVisibility('hidden', callback)

function onVisibility(state: DocumentVisibilityState, callback: () => void) {
  const listener = () => {
    if (document.visibilityState === state) callback()
  }
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}

/** Runs `task` after the app was in front for `ms`: time spent in another app doesn't count. */
export function afterTimeInFront(ms: number, task: () => void, clock: Clock = systemClock): () => void {
  let leftMs = ms
  let pause = () => {}

  function run() {
    pause()
    const startMs = clock.now()
    const cancel = clock.after(leftMs, () => {
      stop()
      task()
    })
    pause = () => {
      cancel()
      leftMs -= clock.now() - startMs
      pause = () => {}
    }
  }

  const endShow = onAppShow(run)
  const endHide = onAppHide(() => pause())
  function stop() {
    endShow()
    endHide()
    pause()
  }
  if (document.visibilityState === 'visible') run()
  return stop
}

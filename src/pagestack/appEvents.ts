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

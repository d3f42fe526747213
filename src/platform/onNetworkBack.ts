/** Runs `callback` each time the device has a network again; the answer ends that. */
export function onNetworkBack(callback: () => void): () => void {
  window.addEventListener('online', callback)
  return () => window.removeEventListener('online', callback)
}

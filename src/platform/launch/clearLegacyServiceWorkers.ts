/** Earlier versions left service workers behind, which would go on serving their old pages. */
export async function clearLegacyServiceWorkers() {
  if (!('serviceWorker' in navigator)) return
  try {
    const registrations = await navigator.serviceWorker.getRegistrations()
    await Promise.all(registrations.map(registration => registration.unregister()))
    if (!('caches' in window)) return
    const names = await caches.keys()
    await Promise.all(names.map(name => caches.delete(name)))
  } catch {
    // The next start tries again.
  }
}

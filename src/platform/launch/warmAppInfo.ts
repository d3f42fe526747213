/** Wakes the native shell's app plugin, whose first answer is slow. A plain browser has none. */
export async function warmAppInfo() {
  try {
    const { App } = await import('@capacitor/app')
    await App.getInfo()
  } catch {
    // Only the waking counts.
  }
}

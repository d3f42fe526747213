import { currentNativePlatform } from './currentNativePlatform.ts'

/** Rejects in a plain browser, which then loads nothing for it. */
export async function loadNativeShell() {
  if (currentNativePlatform() === 'web') throw new Error('There is no phone shell around the app')
  const { nativeShell } = await import('./nativeShell.ts')
  return nativeShell
}

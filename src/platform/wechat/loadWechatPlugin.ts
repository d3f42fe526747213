import { currentNativePlatform } from '../shell/currentNativePlatform.ts'

/** Rejects in a plain browser, which then loads nothing for it. */
export async function loadWechatPlugin() {
  if (currentNativePlatform() === 'web') throw new Error('There is no phone shell around the app')
  return import('./wechatPlugin.ts')
}

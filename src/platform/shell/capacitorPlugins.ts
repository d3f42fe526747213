import { registerPlugin } from '@capacitor/core'
import type { CapacitorUpdaterPlugin } from '@capgo/capacitor-updater'
import type { BarBackgrounds } from './nativeShell.ts'

export { App } from '@capacitor/app'
export { Browser } from '@capacitor/browser'
export { Preferences } from '@capacitor/preferences'
export { StatusBar, Style } from '@capacitor/status-bar'

/** Without its package's own code, which rewrites the browser's history and reports downloads that never happened. */
export const Updater = registerPlugin<CapacitorUpdaterPlugin>('CapacitorUpdater')

export const SystemBars = registerPlugin<{ setBackgrounds(backgrounds: BarBackgrounds): Promise<void> }>(
  'TavikSystemBars',
)

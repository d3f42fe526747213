import { App } from '@capacitor/app'
import { Browser } from '@capacitor/browser'
import { registerPlugin } from '@capacitor/core'
import { Preferences } from '@capacitor/preferences'
import { StatusBar, Style } from '@capacitor/status-bar'
import type { CapacitorUpdaterPlugin } from '@capgo/capacitor-updater'
import type { KvStore } from '../kvStore.ts'

export type BarTone = 'light' | 'dark'

/** Colours such as "#f5f6f5"; the three at the top run from the screen's edge inwards. */
export interface BarBackgrounds {
  topEdgeColor: string
  topQuarterColor: string
  topCenterColor: string
  bottomColor: string
}

/** A version of the app's pages that the shell keeps on the phone. */
export interface WebBundle {
  id: string
  version: string
  checksum: string
}

export interface WebBundles {
  current(): Promise<WebBundle>
  /** The one that loads at the next start, where it was chosen already. */
  next(): Promise<WebBundle | null>
  download(source: { url: string; version: string; checksum: string }): Promise<WebBundle>
  setNext(id: string): Promise<void>
  /** The shell returns to the earlier bundle when a new one doesn't say soon that it runs. */
  confirmRunning(): Promise<void>
  /** The new one that didn't, told once. */
  takeFailed(): Promise<WebBundle | null>
}

/** What the app asks of the phone around it. `loadNativeShell` leads here. */
export interface NativeShell {
  /** The number of the installed package, as text. */
  getBuild(): Promise<string>
  exitApp(): Promise<void>
  openExternalUrl(url: string): Promise<void>
  onBackButton(listener: () => void): Promise<void>
  /** Calls back each time the app comes to the front; the answer ends that. */
  onAppResume(listener: () => void): () => void
  /** Survives a cleared web view. */
  preferences: KvStore
  /** On dark bars the system writes in white. */
  setBarTone(tone: BarTone): Promise<void>
  setBarBackgrounds(backgrounds: BarBackgrounds): Promise<void>
  bundles: WebBundles
}

/** Without its package's own code, which rewrites the browser's history and reports downloads that never happened. */
const Updater = registerPlugin<CapacitorUpdaterPlugin>('CapacitorUpdater')

const SystemBars = registerPlugin<{ setBackgrounds(backgrounds: BarBackgrounds): Promise<void> }>(
  'TavikSystemBars',
)

export const nativeShell: NativeShell = {
  getBuild: async () => (await App.getInfo()).build,
  exitApp: () => App.exitApp(),
  openExternalUrl: url => Browser.open({ url }),
  async onBackButton(listener) {
    await App.addListener('backButton', listener)
  },
  onAppResume(listener) {
    let isWanted = true
    const registration = App.addListener('appStateChange', ({ isActive }) => {
      if (isActive && isWanted) listener()
    })
    return () => {
      isWanted = false
      void registration.then(({ remove }) => remove())
    }
  },
  preferences: {
    get: async key => (await Preferences.get({ key })).value,
    set: (key, value) => Preferences.set({ key, value }),
    remove: key => Preferences.remove({ key }),
  },
  setBarTone: tone => StatusBar.setStyle({ style: tone === 'dark' ? Style.Dark : Style.Light }),
  setBarBackgrounds: backgrounds => SystemBars.setBackgrounds(backgrounds),
  bundles: {
    current: async () => (await Updater.current()).bundle,
    next: () => Updater.getNextBundle(),
    download: source => Updater.download(source),
    async setNext(id) {
      await Updater.next({ id })
    },
    async confirmRunning() {
      await Updater.notifyAppReady()
    },
    takeFailed: async () => (await Updater.getFailedUpdate())?.bundle ?? null,
  },
}

import type { KvStore } from '../kvStore.ts'
import { currentNativePlatform } from './currentNativePlatform.ts'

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
  /** The one that loads at the next start, if it isn't the current one. */
  next(): Promise<WebBundle | null>
  download(source: { url: string; version: string; checksum: string }): Promise<WebBundle>
  setNext(id: string): Promise<void>
  /** The shell returns to the earlier bundle when a new one doesn't say soon that it runs. */
  confirmRunning(): Promise<void>
}

/** What the app asks of the phone around it. In a plain browser every call rejects, and nothing is ever heard. */
export interface NativeShell {
  /** The number of the installed package, as text. */
  getBuild(): Promise<string>
  exitApp(): Promise<void>
  openInBrowser(url: string): Promise<void>
  onBackButton(listener: (press: { canGoBack: boolean }) => void): Promise<void>
  /** Calls back each time the app comes to the front; the answer ends that. */
  onResume(listener: () => void): () => void
  /** Survives a cleared web view. */
  preferences: KvStore
  /** On dark bars the system writes in white. */
  setBarTone(tone: BarTone): Promise<void>
  setBarBackgrounds(backgrounds: BarBackgrounds): Promise<void>
  bundles: WebBundles
}

async function plugins() {
  if (currentNativePlatform() === 'web') throw new Error('There is no phone shell around the app')
  return import('./capacitorPlugins.ts')
}

export const nativeShell: NativeShell = {
  async getBuild() {
    const { App } = await plugins()
    return (await App.getInfo()).build
  },
  async exitApp() {
    const { App } = await plugins()
    await App.exitApp()
  },
  async openInBrowser(url) {
    const { Browser } = await plugins()
    await Browser.open({ url })
  },
  async onBackButton(listener) {
    const { App } = await plugins()
    await App.addListener('backButton', listener)
  },
  onResume(listener) {
    const registration = plugins()
      .then(({ App }) =>
        App.addListener('appStateChange', ({ isActive }) => {
          if (isActive) listener()
        }),
      )
      .catch(() => null)
    return () => void registration.then(handle => handle?.remove())
  },
  preferences: {
    async get(key) {
      const { Preferences } = await plugins()
      return (await Preferences.get({ key })).value
    },
    async set(key, value) {
      const { Preferences } = await plugins()
      await Preferences.set({ key, value })
    },
    async remove(key) {
      const { Preferences } = await plugins()
      await Preferences.remove({ key })
    },
  },
  async setBarTone(tone) {
    const { StatusBar, Style } = await plugins()
    await StatusBar.setStyle({ style: tone === 'dark' ? Style.Dark : Style.Light })
  },
  async setBarBackgrounds(backgrounds) {
    const { SystemBars } = await plugins()
    await SystemBars.setBackgrounds(backgrounds)
  },
  bundles: {
    async current() {
      const { Updater } = await plugins()
      return (await Updater.current()).bundle
    },
    async next() {
      const { Updater } = await plugins()
      return Updater.getNextBundle()
    },
    async download(source) {
      const { Updater } = await plugins()
      return Updater.download(source)
    },
    async setNext(id) {
      const { Updater } = await plugins()
      await Updater.next({ id })
    },
    async confirmRunning() {
      const { Updater } = await plugins()
      await Updater.notifyAppReady()
    },
  },
}

import { sha256Hex } from '@/shared/sha256.ts'
import type { WebBundle } from '../nativeShell.ts'
import type { PayingMood, StandInMemory } from './standInMemory.ts'

export type CallOptions = Readonly<Record<string, string>>
type PluginMethods = Readonly<Record<string, (options: CallOptions) => unknown>>

/** The native side of every plugin that the app calls. */
export function standInPlugins({ current, change }: StandInMemory): Readonly<Record<string, PluginMethods>> {
  const wechat = () => current().wechat

  return {
    App: {
      getInfo: () => ({ name: '塔维', id: 'example.tavik', version: '1.0.0', build: current().build }),
      exitApp: () => change({ isAppClosed: true }),
    },
    Browser: { open() {} },
    StatusBar: { setStyle: ({ style }) => change({ bars: { ...current().bars, style } }) },
    TavikSystemBars: { setBackgrounds: colors => change({ bars: { ...current().bars, ...colors } }) },
    Preferences: {
      get: ({ key = '' }) => ({ value: current().preferences[key] ?? null }),
      set: ({ key = '', value = '' }) => change({ preferences: { ...current().preferences, [key]: value } }),
      remove({ key = '' }) {
        // The rest pattern copies the preferences without this key. change merges only the top
        // level, so it needs the complete new record.
        const { [key]: _, ...preferences } = current().preferences
        change({ preferences })
      },
    },
    CapacitorUpdater: {
      notifyAppReady: () => ({ bundle: current().bundle }),
      current: () => ({ bundle: current().bundle, native: current().build }),
      getNextBundle: () => current().nextBundle,
      getFailedUpdate: () => null,
      async download(source) {
        // This calls the module's function, not the method around it. The list is read after the
        // wait, so a download that finished meanwhile isn't lost.
        const bundle = await download(source)
        change({ downloads: [...current().downloads, bundle] })
        return bundle
      },
      next({ id }) {
        // The running bundle can be chosen as well, without a download.
        const bundle = [current().bundle, ...current().downloads].find(known => known.id === id)
        if (!bundle) throw new Error(`There is no bundle "${id}"`)
        change({ nextBundle: bundle })
        return bundle
      },
    },
    TavikWechat: {
      isAppPayAvailable() {
        if (wechat() === 'not installed') return { available: false, reasonCode: 'wechat_not_installed' }
        return wechat() === 'no app id'
          ? { available: false, reasonCode: 'app_id_missing' }
          : { available: true }
      },
      authorize() {
        if (wechat() === 'agrees') return { outcome: 'success', authCode: crypto.randomUUID() }
        if (wechat() === 'cancels') return { outcome: 'cancel' }
        // The remaining moods serve as the reason themselves: "not installed" gives the reasonCode
        // "not installed".
        return { outcome: 'fail', reasonCode: wechat() }
      },
      appPay: () => ANSWERS_TO_PAYING[current().paying],
    },
  }
}

/**
 * The promise under "silent" never settles, so the app's call stays pending. One promise can serve
 * all such calls.
 */
const ANSWERS_TO_PAYING: Readonly<Record<PayingMood, unknown>> = {
  done: { status: 'ok' },
  cancelled: { status: 'cancel' },
  failed: { status: 'fail' },
  silent: new Promise(() => {}),
}

/** Like the real updater, it refuses a file that isn't the announced one. */
async function download({ url = '', version = '', checksum = '' }: CallOptions): Promise<WebBundle> {
  const response = await fetch(url)
  if (!response.ok) throw new Error(`The bundle's address answered ${response.status}`)
  const found = sha256Hex(new Uint8Array(await response.arrayBuffer()))
  if (found !== checksum) throw new Error(`The bundle's checksum is ${found}`)
  // The id is the start of the version: "abcdef123456" becomes "abcdef1234".
  return { id: version.slice(0, 10), version, checksum }
}

import type { BarBackgrounds, WebBundle } from '../nativeShell.ts'

export const WECHAT_MOODS = ['agrees', 'cancels', 'fails', 'not installed', 'no app id'] as const
export type WechatMood = (typeof WECHAT_MOODS)[number]

/** How a payment ends in WeChat. "silent": the app never hears of it. */
export const PAYING_MOODS = ['done', 'cancelled', 'failed', 'silent'] as const
export type PayingMood = (typeof PAYING_MOODS)[number]

/** A call that the app made to the shell. */
export interface ToldCall {
  name: string
  options: unknown
}

/** What the played phone remembers; like a real one, it survives a restart of the app. */
export interface StandInState {
  build: string
  /** When it is asked to vouch for the user. */
  wechat: WechatMood
  paying: PayingMood
  preferences: Readonly<Record<string, string>>
  bars: Partial<BarBackgrounds> & { style?: string }
  bundle: WebBundle
  nextBundle: WebBundle | null
  downloads: readonly WebBundle[]
  /** The newest first. */
  calls: readonly ToldCall[]
  isAppClosed: boolean
}

const KEY = 'tavik.shell-stand-in'
const FRESH: StandInState = {
  build: '100',
  wechat: 'agrees',
  paying: 'done',
  preferences: {},
  bars: {},
  bundle: { id: 'builtin', version: 'builtin', checksum: '' },
  nextBundle: null,
  downloads: [],
  calls: [],
  isAppClosed: false,
}

/** "?shell=120" plays a phone with build 120 from now on, "?shell=off" ends that. */
export function isShellPlayed(): boolean {
  const wish = new URLSearchParams(location.search).get('shell')
  if (wish === 'off') localStorage.removeItem(KEY)
  else if (wish !== null) localStorage.setItem(KEY, JSON.stringify({ ...read(), build: wish || FRESH.build }))
  return localStorage.getItem(KEY) !== null
}

const read = (): StandInState => ({ ...FRESH, ...JSON.parse(localStorage.getItem(KEY) ?? '{}') })

export type StandInMemory = ReturnType<typeof openStandInMemory>

export function openStandInMemory() {
  let state = read()
  const listeners = new Set<() => void>()
  return {
    current: () => state,
    change(change: Partial<StandInState>) {
      state = { ...state, ...change }
      localStorage.setItem(KEY, JSON.stringify(state))
      for (const listener of listeners) listener()
    },
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

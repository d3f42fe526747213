/** The README says what each of them does. */
export const SWITCH_NAMES = [
  'slow',
  'fail',
  'drop',
  'loseAnswer',
  'tokenExpired',
  'refreshRejected',
  'banned',
  'otp',
  'script',
  'pace',
  'quota',
  'conversationLimit',
  'noSpeech',
  'ritualGone',
  'ritualComputes',
  'reportFails',
  'shareWithdrawn',
  'homeGenerating',
  'unlock',
  'photos',
  'payment',
  'priceDrift',
  'offerUnavailable',
  'handoffRequired',
  'planSwitchPending',
  'overCreditCap',
  'benefitsProcessing',
  'reminders',
  'update',
] as const
type SwitchName = (typeof SWITCH_NAMES)[number]

/** One trouble that a test asked for: `{ name: 'fail', path: '/v1/me/reports', status: 500, times: 1 }`. */
export interface Switch {
  name: SwitchName
  value?: string
  path?: string
  /** Of the calls to meet; without it, all. */
  method?: string
  ms?: number
  status?: number
  code?: string
  /** How often it still acts; without it, until the next reset. */
  times?: number
}

export interface Switches {
  set(next: Switch): void
  clear(): void
  value(name: SwitchName): string | undefined
  isOn(name: SwitchName): boolean
  /** The trouble that meets a call of this path, counting it as used. */
  take(name: SwitchName, path: string, method?: string): Switch | undefined
}

/** The switches of one account; those of `everyone` act where it has none of its own. */
export function createSwitches(everyone?: Switches): Switches {
  let active: Switch[] = []

  return {
    /** A switch replaces the earlier one of the same name and path; `value: 'off'` only removes it. */
    set(next) {
      active = active.filter(one => one.name !== next.name || one.path !== next.path)
      if (next.value !== 'off') active.push({ ...next })
    },
    clear() {
      active = []
    },
    value: name => active.find(one => one.name === name)?.value ?? everyone?.value(name),
    isOn: name => active.some(one => one.name === name) || everyone?.isOn(name) === true,
    take(name, path, method) {
      const found = active.find(
        one => one.name === name && path.includes(one.path ?? '') && (one.method ?? method) === method,
      )
      if (found?.times !== undefined) {
        found.times -= 1
        if (found.times <= 0) active = active.filter(one => one !== found)
      }
      return found ?? everyone?.take(name, path, method)
    },
  }
}

import { asPlainObject } from '../values.ts'

const THRESHOLD_TEXTS = {
  sub_10pct: '本月额度剩不足 10%',
  sub_5pct: '本月额度剩不足 5%',
  other_100k: '积分剩不足 10 万',
  other_50k: '积分剩不足 5 万',
} as const

const ACTION_TEXTS = { subscribe: '去订阅', upgrade: '去升级', recharge: '去购买' } as const

/** Credits run low; `direction` is how the user can get more. */
export interface LowBalanceReminder {
  threshold: keyof typeof THRESHOLD_TEXTS
  direction: keyof typeof ACTION_TEXTS
}

/** Null also for one that this client has no words for. */
export function parseLowBalanceReminder(body: unknown): LowBalanceReminder | null {
  const { threshold, direction } = asPlainObject(asPlainObject(body)?.reminder) ?? {}
  return isKeyOf(THRESHOLD_TEXTS, threshold) && isKeyOf(ACTION_TEXTS, direction)
    ? { threshold, direction }
    : null
}

const isKeyOf = <T extends object>(table: T, name: unknown): name is keyof T =>
  typeof name === 'string' && Object.hasOwn(table, name)

export const lowBalanceReminderText = ({ threshold, direction }: LowBalanceReminder) =>
  `${THRESHOLD_TEXTS[threshold]} · ${ACTION_TEXTS[direction]}`

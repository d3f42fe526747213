import { asPlainObject, isOneOf } from '@/shared/values.ts'
import { loadWechatPlugin } from './loadWechatPlugin.ts'

const UNAVAILABLE_REASONS = ['app_id_missing', 'wechat_not_installed'] as const

export type AppPayAvailability =
  | { available: true }
  | {
      available: false
      /** "app_id_missing": this shell was built without an account at WeChat. */
      reasonCode: (typeof UNAVAILABLE_REASONS)[number]
    }

let published: AppPayAvailability = { available: false, reasonCode: 'wechat_not_installed' }
const listeners = new Set<() => void>()

/** Whether the user can pay in the WeChat app, as last heard. */
export const publishedAppPayAvailability = () => published

export function publishAppPayAvailability(availability: AppPayAvailability) {
  if (reasonOf(availability) === reasonOf(published)) return
  published = availability
  for (const listener of [...listeners]) {
    try {
      listener()
    } catch {
      // The others still want to know.
    }
  }
}

export function onAppPayAvailabilityChange(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

const reasonOf = (availability: AppPayAvailability) =>
  availability.available ? null : availability.reasonCode

export async function probeShellAppPay() {
  publishAppPayAvailability(await readAppPayAvailability())
}

/** Never rejects: without a shell there is no WeChat app to pay with. */
export async function readAppPayAvailability(): Promise<AppPayAvailability> {
  try {
    const { TavikWechat } = await loadWechatPlugin()
    return parseAppPayAvailability(await TavikWechat.isAppPayAvailable())
  } catch {
    return parseAppPayAvailability(null)
  }
}

export function parseAppPayAvailability(answer: unknown): AppPayAvailability {
  const { available, reasonCode } = asPlainObject(answer) ?? {}
  if (available === true) return { available }
  return {
    available: false,
    reasonCode: isOneOf(UNAVAILABLE_REASONS, reasonCode) ? reasonCode : 'wechat_not_installed',
  }
}

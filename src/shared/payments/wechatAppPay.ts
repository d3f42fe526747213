import { hasKeys, isNonBlankString, isPlainObject } from '../values.ts'

const REQUIRED = ['appid', 'partnerid', 'prepayid', 'noncestr', 'timestamp', 'sign'] as const

/** An order that the WeChat app takes over, as our server signed it. */
export type WechatAppPayParams = Record<(typeof REQUIRED)[number], string> & { package?: string }

/** Null unless the order has all parts and nothing else. */
export function parseAppPayLaunchParams(appPay: unknown): WechatAppPayParams | null {
  const isExact = hasKeys(appPay, REQUIRED, ['package'])
  if (!isExact || (Object.hasOwn(appPay, 'package') && !isNonBlankString(appPay.package))) return null
  return pickWechatAppPayParams(appPay)
}

/** Null when a part is missing; what WeChat doesn't know is left out. */
export function pickWechatAppPayParams(appPay: unknown): WechatAppPayParams | null {
  if (!isPlainObject(appPay) || !REQUIRED.every(name => isNonBlankString(appPay[name]))) return null
  const names = isNonBlankString(appPay.package) ? [...REQUIRED, 'package'] : REQUIRED
  return Object.fromEntries(names.map(name => [name, appPay[name]])) as WechatAppPayParams
}

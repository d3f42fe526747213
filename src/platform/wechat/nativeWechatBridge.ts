import type { WechatAppPayParams } from '@/shared/payments/wechatAppPay.ts'
import { asPlainObject, isOneOf } from '@/shared/values.ts'
import { loadWechatPlugin } from './loadWechatPlugin.ts'
import { type NativeAuthOutcome, parseNativeAuthOutcome } from './parseNativeAuthOutcome.ts'

const APP_PAY_STATUSES = ['ok', 'cancel', 'fail'] as const
export type AppPayStatus = (typeof APP_PAY_STATUSES)[number]

/** Neither call ever rejects: a broken plugin answers like a user who got no further. */
export interface WechatBridge {
  /** Asks the user, in WeChat, to vouch for this device. */
  authorize(): Promise<NativeAuthOutcome>
  /** Resolves when the user comes back from WeChat. */
  appPay(params: WechatAppPayParams): Promise<AppPayStatus>
}

export const nativeWechatBridge: WechatBridge = {
  async authorize() {
    try {
      const { TavikWechat } = await loadWechatPlugin()
      const outcome = parseNativeAuthOutcome(await TavikWechat.authorize())
      return outcome ?? { outcome: 'fail', reasonCode: 'invalid_native_auth_response' }
    } catch {
      return { outcome: 'fail', reasonCode: 'native_auth_unavailable' }
    }
  },
  async appPay(params) {
    try {
      const { TavikWechat } = await loadWechatPlugin()
      return parseAppPayStatus(await TavikWechat.appPay(params))
    } catch {
      return 'fail'
    }
  },
}

export function parseAppPayStatus(answer: unknown): AppPayStatus {
  const status = asPlainObject(answer)?.status
  return isOneOf(APP_PAY_STATUSES, status) ? status : 'fail'
}

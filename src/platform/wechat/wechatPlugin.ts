import { registerPlugin } from '@capacitor/core'
import type { WechatAppPayParams } from '@/shared/payments/wechatAppPay.ts'

/** The app's own plugin in the phone shell. It speaks with the WeChat app. */
export interface TavikWechatPlugin {
  isAppPayAvailable(): Promise<unknown>
  authorize(): Promise<unknown>
  appPay(params: WechatAppPayParams): Promise<unknown>
}

export const TavikWechat = registerPlugin<TavikWechatPlugin>('TavikWechat')

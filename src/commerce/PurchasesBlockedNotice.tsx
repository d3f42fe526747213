/*
 * Shows a text and a button-like label where a purchase is blocked; the label has no tap handler.
 */
import { Phrases } from '@/ui/Phrases.tsx'

/**
 * Exported because useCheckout gives the same text as the reason for a disabled pay button.
 */
export const SHELL_PURCHASE_BLOCKED_NOTICE = 'App 内测版暂不支持站内购买,请前往塔维微信小程序完成购买。'

/** Stands in place of the button that buys something. */
export const PurchasesBlockedNotice = () => (
  <div className="text-center font-body">
    <p className="text-balance text-13 text-ink-soft leading-[1.7]">
      <Phrases>{SHELL_PURCHASE_BLOCKED_NOTICE}</Phrases>
    </p>
    <p className="mt-14 rounded-btn border border-hair py-12 text-15 text-ink-faint">请到小程序完成</p>
  </div>
)

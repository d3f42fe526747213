/*
 * Stacks the messages above the tiers: a refused payment, the renewal reminder, a pending change,
 * a delivery notice, an open payment and trouble with the payment context. Each appears on its own
 * condition, so several can stand together, in this fixed order. Notice is the shared paragraph
 * they are drawn with, and other pages' parts can use it too.
 */
import type { ReactNode } from 'react'
import { OpenPaymentNote } from '@/payments/sale/OpenPaymentNote.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { renewalNotice } from '../credits/renewalNotice.ts'
import { PURCHASE_UNAVAILABLE_TEXT } from './tierTexts.ts'
import type { MembershipShop } from './useMembershipShop.ts'
import { useRenewalReminder } from './useRenewalReminder.ts'

/** Whatever stands between the user and a purchase, and what is known of the next renewal. */
export function MembershipNotices({ shop }: { shop: MembershipShop }) {
  // The readiness notice is held back while isBlocked is true; the other messages don't depend on
  // it.
  const { isBlocked, deliveryNotice, pendingNotice, readiness, cashier } = shop
  const { reminder, dismiss } = useRenewalReminder()
  // Stays falsy without a reminder, and then no renewal notice is drawn. Its tone 'notice' maps to
  // calm, and every other tone to alert.
  const renewal = reminder && renewalNotice(reminder)
  return (
    <>
      {cashier.refusedSkuId && (
        <Notice tone="alert" testId="subscription.payment-unavailable-reason">
          {PURCHASE_UNAVAILABLE_TEXT}
        </Notice>
      )}
      {renewal && (
        <Notice
          tone={renewal.tone === 'notice' ? 'calm' : 'alert'}
          testId="subscription.renewal-reminder"
          action={renewal.action?.label}
          onAction={dismiss}
        >
          {renewal.text}
        </Notice>
      )}
      {pendingNotice && <Notice testId="subscription.pending-change">{pendingNotice}</Notice>}
      {deliveryNotice && <Notice testId="subscription.allowance-delivery-notice">{deliveryNotice}</Notice>}
      <OpenPaymentNote cashier={cashier} testId="subscription.open-payment" />
      {readiness.notice && !isBlocked && (
        <Notice
          tone="alert"
          testId="subscription.payment-context-notice"
          action={readiness.notice.actionLabel}
          onAction={() => void readiness.refresh()}
        >
          {readiness.notice.message}
        </Notice>
      )}
    </>
  )
}

interface NoticeProps {
  tone?: 'calm' | 'alert'
  testId: string
  /**
   * The label of the button. Without it no button is drawn, even if onAction is given.
   */
  action?: string
  onAction?(): void
  children: ReactNode
}

/**
 * The text goes through Phrases, but the button stands outside it, so its label isn't part of the
 * phrased text.
 */
export const Notice = ({ tone = 'calm', testId, action, onAction, children }: NoticeProps) => (
  <p
    className={`text-pretty rounded-card bg-paper-2 px-14 py-10 font-body text-13 leading-relaxed ${
      tone === 'calm' ? 'text-ink-soft' : 'text-cinnabar-d'
    }`}
    {...testIdProps(testId)}
  >
    <Phrases>{children}</Phrases>
    {action && (
      <button
        type="button"
        className="tap-area relative ml-8 underline underline-offset-3"
        onClick={onAction}
      >
        {action}
      </button>
    )}
  </p>
)

/*
 * Shows the cashier for a payment that has already been claimed, or a notice while it can't be
 * shown yet. useHandoffPayment supplies price, stage and refusal, and HandoffCashier chooses from
 * them between a failure with a retry, a waiting state and the SaleSheet. HandoffLoading is also
 * used by the page before the claim is there, so both waits look alike and both give way to a
 * readiness notice.
 */
import type { ClaimedPaymentHandoff } from '@/api/commerce/paymentEndpoints.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { goHome, HandoffNotice } from './HandoffNotice.tsx'
import { useHandoffPayment } from './useHandoffPayment.ts'
import { renewsItself } from './useHandoffPrice.ts'

interface HandoffCashierProps {
  handoff: ClaimedPaymentHandoff
  /**
   * Comes from the page, so the claim and the payment go by the same readiness.
   */
  readiness: PaymentReadiness
}

export function HandoffCashier({ handoff, readiness }: HandoffCashierProps) {
  const { intent, product } = handoff
  const payment = useHandoffPayment(handoff, readiness)
  // A refusal concerns the price and can take the place of the whole sheet, while a failure is
  // shown as a notice inside it.
  const { sale, stage, refusal, failure, isPricing } = payment
  // Who has paid needs no price.
  if (stage === 'method') {
    const action = { label: '重试', onTap: payment.lookAgain }
    // An unclear refusal isn't shown as final: it falls through to the next line and looks like
    // waiting.
    if (refusal && !payment.isUnclear)
      return <HandoffNotice kind="failed" message={refusal} action={action} />
    // From here on the method stage has a sale; the later stages may come without one, hence the
    // optional access below.
    if (refusal || !sale) return <HandoffLoading readiness={readiness} />
  }

  const termsVersion = sale?.preview.recurringRenewal?.termsVersion
  // A failure goes before the readiness notice. It has no action label, and its handler does
  // nothing; the readiness notice keeps its own label and refreshes on tap.
  const notice = failure
    ? { message: failure, onAction() {} }
    : readiness.notice && { ...readiness.notice, onAction: () => void readiness.refresh() }
  return (
    <div {...testIdProps('payment-handoff.state.confirming')}>
      <SaleSheet
        cashier={{ ...payment, close: backOrHome }}
        showsUnpriced
        offer={{ name: product.title, sub: `数量 × ${product.purchaseQuantity}`, ...emblemOf(intent) }}
        renewNote={
          renewsItself(intent)
            ? `开通后将按周期自动续费，可随时在「订阅管理」关闭。条款版本 ${termsVersion}`
            : undefined
        }
        payDisabledReason={
          readiness.paymentUnavailableMessage ?? (isPricing ? CASHIER_TEXTS.pricing : undefined)
        }
        notice={notice ?? undefined}
        success={{
          note: '权益已到账',
          actions: [{ label: CASHIER_TEXTS.successDone, primary: true, onPress: goHome }],
        }}
        onSuccessDismiss={goHome}
      />
    </div>
  )
}

/** Where nothing can be paid, the waiting has an end. */
export function HandoffLoading({ readiness }: Pick<HandoffCashierProps, 'readiness'>) {
  const { notice, refresh } = readiness
  // As long as readiness has nothing to say, this is plain waiting. Otherwise its message is shown
  // as a failure, with a button only if it brings a label.
  if (!notice) return <HandoffNotice kind="loading" />
  const { message, actionLabel } = notice
  return (
    <HandoffNotice
      kind="failed"
      message={message}
      action={actionLabel ? { label: actionLabel, onTap: () => void refresh() } : undefined}
    />
  )
}

/**
 * Chooses the sheet's emblem by the kind of intent. Any intent besides the two named ones gets the
 * subscription look, so a new kind needs a case here if it is to differ.
 */
function emblemOf({ intentType }: PaymentIntent) {
  switch (intentType) {
    case 'credit_pack_purchase':
      return { emblem: '积', emblemColor: OFFER_EMBLEM_COLORS.credits }
    case 'report_card_purchase':
      return { emblem: '术', emblemColor: OFFER_EMBLEM_COLORS.reportCard }
    default:
      return { emblem: '贤', emblemColor: OFFER_EMBLEM_COLORS.subscription }
  }
}

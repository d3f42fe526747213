/*
 * Draws the stage in which the user checks the purchase and starts to pay: price, offer, ways to
 * pay, the pay button and the messages around it. It keeps no payment state. Presses and choices
 * go up through callbacks, and their effect comes back as new props. The props it doesn't use
 * itself are gathered into a rest object and handed on to the channel rows. The only local state
 * sits in the offer's side text, which measures itself to choose its layout.
 */
import { useLayoutEffect, useRef, useState } from 'react'
import { LegalDocLink } from '@/account/legal/LegalDocLink.tsx'
import { paymentAmountText } from '@/shared/payments/PaymentPresentation.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CASHIER_ROW_CLASS, ChannelRows, type ChannelRowsProps } from './ChannelRows.tsx'
import { CASHIER_TEXTS } from './cashierTexts.ts'
import { OfferEmblem, type OfferLook } from './OfferEmblem.tsx'
import { QuantityControl, type QuantityControlProps } from './QuantityControl.tsx'

/**
 * The inherited fields belong to the channel rows. Of those, only payload is also read here, for
 * the amount.
 */
export interface CashierMethodProps extends ChannelRowsProps {
  /**
   * The sub text gives way to the quantity control: when quantity is set, sub isn't shown.
   */
  offer: OfferLook & { name: string; sub?: string }
  /** That the purchase renews itself, and how to stop that. */
  renewNote?: string
  priceChangeNotice?: string
  quantity?: QuantityControlProps
  payLabel?: string
  onPay(): void
  /** Stands under the button, which then does nothing. */
  payDisabledReason?: string
  notice?: { message: string; actionLabel?: string; onAction(): void }
}

/** What is bought, for how much, and how it is paid. */
export function CashierMethod({
  payload,
  offer,
  renewNote,
  priceChangeNotice,
  quantity,
  payLabel = CASHIER_TEXTS.payNow,
  onPay,
  payDisabledReason,
  notice,
  ...methods
}: CashierMethodProps) {
  // A quantity that is still being priced blocks paying too, but without dimming the button; only
  // a given reason dims it. The click handler is taken away as well as pointer events, because CSS
  // alone doesn't stop the keyboard from pressing a focused button.
  const isInert = payDisabledReason !== undefined || quantity?.pending === true

  return (
    <>
      {payload.amountText && <Amount text={paymentAmountText(payload)} />}
      {renewNote && (
        <p className={`${NOTE} text-ink-soft`} {...testIdProps('payment-sheet.renew-note')}>
          {renewNote}
        </p>
      )}
      {priceChangeNotice && (
        <p className={`${NOTE} text-cinnabar-d`} {...testIdProps('payment-sheet.price-change-notice')}>
          {priceChangeNotice}
        </p>
      )}

      <div className="mt-16 rounded-card border border-hair bg-paper-card px-14">
        <div className={CASHIER_ROW_CLASS} {...testIdProps('payment-sheet.offer')}>
          <OfferEmblem offer={offer} />
          <span className="wrap-anywhere min-w-0 flex-1 break-keep font-body text-15 text-ink">
            {offer.name}
          </span>
          {quantity ? (
            <QuantityControl {...quantity} />
          ) : (
            offer.sub && <OfferNote key={offer.sub} text={offer.sub} />
          )}
        </div>
        <ChannelRows payload={payload} {...methods} />
      </div>

      <Button
        variant="primary"
        size="hero"
        className={classNames(
          'mt-20 w-full shrink-0',
          isInert && 'pointer-events-none',
          payDisabledReason !== undefined && 'opacity-45',
        )}
        onClick={isInert ? undefined : onPay}
        data-testid="payment-sheet.pay"
      >
        {payLabel}
      </Button>
      {payDisabledReason && (
        <p className={`${NOTE} text-cinnabar-d`} {...testIdProps('payment-sheet.pay-disabled-reason')}>
          {payDisabledReason}
        </p>
      )}
      {notice && (
        <p className={`${NOTE} text-cinnabar-d`} {...testIdProps('payment-sheet.notice')}>
          {notice.message}
          {notice.actionLabel && (
            <button
              type="button"
              className="tap-area relative ml-8 underline underline-offset-3"
              onClick={notice.onAction}
              {...testIdProps('payment-sheet.notice-action')}
            >
              {notice.actionLabel}
            </button>
          )}
        </p>
      )}
      <p className="mt-12 text-center text-12 text-ink-soft">
        {CASHIER_TEXTS.payFinePrefix}
        <LegalDocLink doc="paid" tone="body" />
      </p>
    </>
  )
}

/** On one line where it fits; else each part has its own. */
function OfferNote({ text }: { text: string }) {
  const note = useRef<HTMLSpanElement>(null)
  // Starts as false so that the first render is unwrapped. Only then can the text overflow and be
  // measured.
  const [isLong, setLong] = useState(false)
  // A layout effect measures before the browser paints, so the user doesn't see the one-line try.
  // It runs once per mount; the caller uses the text as key, so a changed text mounts a new note
  // and is measured afresh.
  useLayoutEffect(() => {
    // The width limit of half the row makes a long text overflow. The span has widths to compare
    // because it is a flex item of the offer row; a plain inline element reports a clientWidth of
    // 0.
    const { scrollWidth = 0, clientWidth = 0 } = note.current ?? {}
    setLong(scrollWidth > clientWidth)
  }, [])
  // A long "A · B · C" becomes three blocks, A, B and C, without the dots. A long text without
  // that separator stays one block, which may now wrap.
  return (
    <span
      ref={note}
      className={classNames('max-w-1/2 text-right text-13 text-ink-soft', !isLong && 'whitespace-nowrap')}
      {...testIdProps('payment-sheet.offer-sub')}
    >
      {isLong
        ? text.split(' · ').map(part => (
            <span key={part} className="block text-balance">
              <Phrases>{part}</Phrases>
            </span>
          ))
        : text}
    </span>
  )
}

/**
 * Declared below CashierMethod, yet ready in time: it is read when the component renders, after
 * the whole module has run.
 */
const NOTE = 'mt-8 text-pretty text-center font-body text-13 leading-relaxed'

/** The currency small, the figures large. A text without digits is shown as it is. */
function Amount({ text }: { text: string }) {
  // Takes all before the first digit. "¥19.90" gives "¥" and "19.90"; "免费" has no digit, so it is
  // all symbol and the number stays empty, which makes the render fall back to the full text.
  const symbol = /^\D*/.exec(text)?.[0] ?? ''
  const number = text.slice(symbol.length)
  return (
    <p
      className="mt-4 text-center font-ui text-40 text-ink tabular-nums leading-tight"
      {...testIdProps('payment-sheet.amount')}
    >
      {number && <span className="mr-2 text-22">{symbol}</span>}
      {number || text}
    </p>
  )
}

/*
 * Draws one membership tier: name and price, credits, terms to choose from, gift cards, the
 * purchase button and the notes below it. It holds no state and decides little: the TierView says
 * what is offered, and presses go back through the three callbacks. The smaller components each
 * draw one part, and those without anything to say leave no gap.
 */
import { Fragment, type ReactNode } from 'react'
import { Spinner } from '@/pagestack/Spinner.tsx'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { AutoRenewMenu } from './AutoRenewMenu.tsx'
import type { TierCard } from './tierCards.ts'
import type { TierOffer } from './tierOffers.ts'
import {
  firstPurchaseFootnote,
  giftCardAllowanceLine,
  type PriceDisplay,
  PURCHASE_UNAVAILABLE_TEXT,
  tierCreditsLine,
} from './tierTexts.ts'
import type { TierView } from './tierView.ts'

interface SubscriptionTierCardProps {
  tier: TierView
  isFirstPurchase: boolean
  /** Its price is being asked for. */
  isPricing: boolean
  /** Why it can't be upgraded to. */
  quoteNote?: string | null
  /**
   * Gets the whole offer, not just its id. The card doesn't mark the choice itself: the chip
   * changes once the parent passes a card with the new term.
   */
  onChooseTerm(term: TierOffer): void
  onTake(): void
  onStopRenewal(): void
}

/** One tier: what it brings, what it costs for each term, and what the user can do with it. */
export function SubscriptionTierCard({
  tier,
  isFirstPurchase,
  isPricing,
  quoteNote,
  onChooseTerm,
  onTake,
  onStopRenewal,
}: SubscriptionTierCardProps) {
  // action.hasSettings decides how the caption is shown: inside the renewal menu, which appears
  // even without a caption, or as a plain note, which needs one.
  const { card, isOwn, hasOtherTerms, action, price, gateNote } = tier
  const { slot, name, terms, term } = card
  // There is room for one footnote: the gate note wins, and the first-purchase note shows only
  // when there is none. The test id below belongs to the gate note alone.
  const footnote = gateNote ?? firstPurchaseFootnote(card, isFirstPurchase)

  return (
    <section
      className={classNames(
        'rounded-card border bg-paper-card p-16 shadow-paper',
        isOwn ? 'border-cinnabar/55' : 'border-hair',
      )}
      {...testIdProps(`subscription.tier.${slot}`)}
    >
      <div className="flex items-baseline justify-between gap-12">
        <h2 className="font-brush text-22 text-ink">{name}</h2>
        <Price {...price} />
      </div>
      <p className="font-body text-13 text-ink-soft">{tierCreditsLine(card)}</p>
      {hasOtherTerms && <TermChips slot={slot} terms={terms} chosen={term} onChoose={onChooseTerm} />}
      <GiftLine card={card} />

      <TierButton tier={tier} isPricing={isPricing} onTake={onTake} />
      {footnote && <Note testId={gateNote && `subscription.report-unlock-note.${slot}`}>{footnote}</Note>}
      {quoteNote && <Note testId={`subscription.upgrade-quote-note.${slot}`}>{quoteNote}</Note>}
      {action.hasSettings ? (
        <AutoRenewMenu caption={action.caption} onStop={onStopRenewal} />
      ) : (
        action.caption && <Note>{action.caption}</Note>
      )}
    </section>
  )
}

/**
 * Without a testId nothing is spread, so the paragraph gets no empty test attribute.
 */
const Note = ({ testId, children }: { testId?: string; children: ReactNode }) => (
  <p
    className="mt-8 text-balance text-center font-body text-12 text-ink-soft leading-relaxed"
    {...(testId && testIdProps(testId))}
  >
    {children}
  </p>
)

/**
 * A struck price stands before the amount and also turns the amount red, to mark it as reduced.
 * Without an amount just the unit is left, which can then carry a text of its own.
 */
const Price = ({ amount, unit, struck }: PriceDisplay) => (
  <span className="whitespace-nowrap font-ui text-12 text-ink-soft tabular-nums">
    {struck && <s className="mr-6 text-ink-faint">{struck}</s>}
    {amount && <span className={`mr-4 text-22 ${struck ? 'text-cinnabar' : 'text-ink'}`}>{amount}</span>}
    {unit}
  </span>
)

interface TermChipsProps {
  slot: string
  terms: readonly TierOffer[]
  /**
   * Null when no term is chosen; then no chip is marked.
   */
  chosen: TierOffer | null
  onChoose(term: TierOffer): void
}

/**
 * The chips act as radio buttons for assistive technology, though each is a plain button. Test ids
 * are made of slot and months, so two terms of the same length in one tier would share one.
 */
const TermChips = ({ slot, terms, chosen, onChoose }: TermChipsProps) => (
  <div
    role="radiogroup"
    className="mt-12 flex flex-wrap gap-8"
    {...testIdProps(`subscription.terms.${slot}`)}
  >
    {terms.map(term => {
      // Compared by SKU id, not by object, so the mark survives when the offers are loaded again
      // as new objects.
      const isChosen = term.orgSkuId === chosen?.orgSkuId
      return (
        <button
          key={term.orgSkuId}
          type="button"
          role="radio"
          aria-checked={isChosen}
          className={classNames(
            'min-h-36 flex-1 whitespace-nowrap rounded-field border px-6 font-body text-12 tabular-nums',
            isChosen ? 'border-cinnabar bg-cinnabar-soft text-cinnabar-d' : 'border-hair text-ink-soft',
          )}
          onClick={() => onChoose(term)}
          {...testIdProps(`subscription.term.${slot}.${term.months}`)}
        >
          {term.termLabel} · {term.priceLabel}
        </button>
      )
    })}
  </div>
)

/**
 * The detail is split at the space after each "·", and the dot stays with the part before it: "A
 * ×1 · B ×2" gives "A ×1 ·" and "B ×2". The parts serve as React keys, so they have to differ
 * within a line.
 */
function GiftLine({ card }: { card: TierCard }) {
  const line = giftCardAllowanceLine(card)
  // A tier without gift cards gets no empty box.
  if (!line) return null
  return (
    <div
      className="mt-12 flex items-start gap-8 font-body text-13 text-ink"
      {...testIdProps(`subscription.gift-cards.${card.slot}`)}
    >
      <span className="shrink-0 rounded-6 bg-cinnabar-soft px-6 py-1 text-12 text-cinnabar-d">
        {line.prefix}
      </span>
      <p>
        {line.headline}
        <span className="block text-balance text-12 text-ink-soft leading-relaxed">
          {line.detail.split(/(?<=·) /).map(part => (
            // A line never ends between a card and its number.
            <Fragment key={part}>
              <span className="inline-block">{part}</span>{' '}
            </Fragment>
          ))}
        </span>
      </p>
    </div>
  )
}

/**
 * Has three faces: locked, being priced and ready. The lock is checked first and hides both
 * others.
 */
function TierButton({ tier, isPricing, onTake }: { tier: TierView; isPricing: boolean; onTake(): void }) {
  const { card, action, buttonLabel, isInert, lockText } = tier
  // The locked button has no onClick and a test id of its own, so it can't be mistaken for the
  // purchase button.
  if (lockText) {
    return (
      <Button
        variant="primary"
        disabled
        className="mt-16 w-full"
        data-testid={`subscription.allowance-delivery-lock.${card.slot}`}
      >
        {lockText}
      </Button>
    )
  }
  // An inert button keeps its visible label but hides it from screen readers, which get the label
  // together with the reason instead. Pricing swaps the label for a spinner and doesn't disable
  // the button by itself; that is up to isInert.
  return (
    <Button
      variant={action.look === 'outline' ? 'secondary' : 'primary'}
      disabled={isInert}
      className="mt-16 w-full"
      onClick={onTake}
      data-testid={`subscription.purchase.${card.slot}`}
    >
      {isPricing ? (
        <span className="inline-flex items-center gap-8">
          <Spinner className="size-14" />
          {CASHIER_TEXTS.pricing}
        </span>
      ) : (
        <span aria-hidden={isInert}>{buttonLabel}</span>
      )}
      {isInert && (
        <span className="sr-only" {...testIdProps('payment.disabled-ax-label')}>
          {buttonLabel}，{PURCHASE_UNAVAILABLE_TEXT}
        </span>
      )}
    </Button>
  )
}

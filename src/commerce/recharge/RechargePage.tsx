/*
 * Lets a signed-in user choose a credit pack and pay for it. Payment readiness feeds the shelf,
 * the sale and the buy button, so these three follow one state. The shelf supplies the packs or a
 * text that stands in for them, the chosen pack goes to the cashier's order, and the payment sheet
 * lies over the page as an overlay. A balance above the cap turns off both the tiles and the
 * button.
 */
import { useState } from 'react'
import { LegalDocLink } from '@/account/legal/LegalDocLink.tsx'
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withSignedIn } from '@/navigation/withSignedIn.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { usePurchasesBlocked } from '@/payments/readiness/usePurchasesBlocked.ts'
import { OpenPaymentNote } from '@/payments/sale/OpenPaymentNote.tsx'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { useBillingAccount } from '@/state/hooks/creditHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { PurchasesBlockedNotice } from '../PurchasesBlockedNotice.tsx'
import { balanceCapText, isOverBalanceCap } from './balanceCap.ts'
import { CreditPackCashier } from './CreditPackCashier.tsx'
import { CreditPackTiles } from './CreditPackTiles.tsx'
import { rechargeButtonLabel } from './rechargeTexts.ts'
import { useCreditPackSale } from './useCreditPackSale.ts'
import { useCreditPackShelf } from './useCreditPackShelf.ts'

function RechargePage() {
  useInviteShareMessage({ title: '购买塔维积分' })
  const readiness = usePaymentReadiness('recharge')
  // Blocked purchases reach three places: the sale hook, the tiles, and the foot of the page,
  // where a notice replaces the button.
  const isBlocked = usePurchasesBlocked(readiness)
  const shelf = useCreditPackShelf(readiness)
  const cashier = useCreditPackSale(readiness, isBlocked)
  const { data: account } = useBillingAccount()
  /** Holds for the packs that it was made among. */
  const [choice, setChoice] = useState<{ packs: readonly CreditPackOffer[]; pack: CreditPackOffer }>()

  // A closed shelf gives a new empty array on each render, which can't be the array that a choice
  // was made among.
  const packs = shelf.kind === 'open' ? shelf.packs : []
  // The choice counts only while the shelf still hands out the same array. When another array
  // arrives, the first pack is selected again, so a pack that has left the shelf can't be ordered.
  // With no packs the result is undefined.
  const selected = choice?.packs === packs ? choice.pack : packs[0]
  // False while the shelf has no cap to give, so a page that is still loading doesn't claim that
  // the balance is too high.
  const isOverCap = isOverBalanceCap(account, shelf.balanceCap)
  // Blocking isn't tested here because the button isn't drawn at all then. The value may be
  // undefined as well as false, so it is only used negated.
  const canBuy = selected && !isOverCap && readiness.ctaEnabled && !cashier.isPricing

  return (
    <PageShell
      header={<SecondaryPageHeader title="购买" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
      overlay={<CreditPackCashier cashier={cashier} />}
    >
      {isOverCap && shelf.balanceCap && (
        <PaperCard
          className="mb-16 text-pretty text-center font-body text-14 text-ink"
          data-testid="recharge.over-cap"
        >
          {balanceCapText(shelf.balanceCap)}
        </PaperCard>
      )}
      {shelf.kind === 'open' ? (
        <CreditPackTiles
          packs={packs}
          selected={selected}
          disabled={isOverCap || isBlocked}
          onSelect={pack => {
            // Tapping the pack that is already selected still records it, but leaves the cashier
            // alone. `selected` below is the value of this render, so it still means the former
            // pack after this call.
            setChoice({ packs, pack })
            // The pack that was chosen before may still wait for its price.
            if (pack !== selected) cashier.close()
          }}
        />
      ) : (
        <PaperCard className="py-28 text-center font-body text-14 text-ink-soft">
          {shelf.text}
          {shelf.retry && <NoteAction label="重试" onTap={shelf.retry} />}
        </PaperCard>
      )}
      <OpenPaymentNote cashier={cashier} className="mt-16" testId="recharge.open-payment" />
      {cashier.errorText && <p className={NOTE_CLASS}>{cashier.errorText}</p>}
      {readiness.notice && !isBlocked && (
        <p className={NOTE_CLASS}>
          {readiness.notice.message}
          {readiness.notice.actionLabel && (
            <NoteAction label={readiness.notice.actionLabel} onTap={() => void readiness.refresh()} />
          )}
        </p>
      )}
      <div className="mt-24">
        {isBlocked ? (
          <PurchasesBlockedNotice />
        ) : (
          <Button
            variant="primary"
            size="tall"
            className="w-full tabular-nums"
            disabled={!canBuy}
            onClick={() => selected && cashier.order(selected)}
            data-testid="recharge.buy"
          >
            {cashier.isPricing && !cashier.sale
              ? '正在确认支付信息…'
              : rechargeButtonLabel(selected, isOverCap)}
          </Button>
        )}
      </div>
      <p className="mt-16 text-center font-body text-12 text-ink-soft">
        {CASHIER_TEXTS.payFinePrefix}
        <LegalDocLink doc="paid" tone="body" />
      </p>
    </PageShell>
  )
}

/**
 * Stands below the component that uses it, which works because it is read only on render, after
 * the module has run.
 */
const NOTE_CLASS = 'mt-16 text-pretty text-center font-body text-13 text-cinnabar-d leading-[1.7]'

/**
 * An underlined action inside a line of text: trying the shelf again, or asking for the payment
 * readiness anew.
 */
const NoteAction = ({ label, onTap }: { label: string; onTap: () => void }) => (
  <button
    type="button"
    className="tap-area relative ml-8 text-cinnabar-d underline underline-offset-3"
    onClick={onTap}
  >
    {label}
  </button>
)

export default wrapPage(withSignedIn(RechargePage))

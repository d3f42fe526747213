import { useRef, useState } from 'react'
import { notifier } from '@/platform/notifier.ts'
import type { PaymentMethodOption } from '@/shared/payments/paymentMethods.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import type { PurchaseRun } from '../checkout/createPurchaseRun.ts'
import type { PurchaseEnd } from '../checkout/PurchaseRunOptions.ts'
import type { PurchaseOrder } from '../checkout/payOrder.ts'
import { CASHIER_TOASTS } from '../sheet/cashierTexts.ts'
import { MAX_PURCHASE_QUANTITY, MIN_PURCHASE_QUANTITY } from '../sheet/QuantityControl.tsx'
import { type PricedSale, type Pricing, priceChangeNotice } from './PricedSale.ts'

interface SaleOptions<Order, Sale> {
  run: PurchaseRun
  /** `isWanted`: until the user orders something else, or closes what they ordered from. */
  askPrice(order: Order, isWanted: () => boolean): Promise<Pricing<Sale>>
  tellRefusal?(reason: string): void
  nameOf(sale: Sale): string
  purchaseOrderOf(sale: Sale): PurchaseOrder
  onPay?(sale: Sale): void
  /** The payment goes on elsewhere, and the sheet is closed. */
  onHandedOff?(): void
  onPaymentEnd?(end: PurchaseEnd, sale: Sale): void
}

export type SaleController<Sale> = Pick<
  ReturnType<typeof useSale<object, Sale & PricedSale>>,
  'sale' | 'stage' | 'selectMethod' | 'pay' | 'retry' | 'close' | 'stall'
>

/** Prices what the user wants to buy, and sells it: one order at a time, the last one, which `SaleSheet` shows. */
export function useSale<Order extends object, Sale extends Order & PricedSale>({
  run,
  askPrice,
  tellRefusal = notifier.toast,
  nameOf,
  purchaseOrderOf,
  onPay,
  onHandedOff,
  onPaymentEnd,
}: SaleOptions<Order, Sale>) {
  const [sale, setSale] = useState<Sale | null>(null)
  const [isPricing, setIsPricing] = useState(false)
  const [isEarlierPayment, setIsEarlierPayment] = useState(false)
  /** The question for a price whose answer still counts. */
  const question = useRef<{ order: Order } | null>(null)
  const { stage, isPaying } = run.usePurchase()
  const { resumed } = run.useOpenPayments()

  /** `agreed`: the price that the user has seen for the same order. */
  async function price(order: Order, agreed?: Sale) {
    // Tapped again, since the line is slow: the answer is on its way.
    if (question.current && isSameOrder(question.current.order, order)) return
    const own = { order }
    question.current = own
    setIsPricing(true)
    const startedIn = currentSessionNumber()
    const isSamePerson = () => startedIn === currentSessionNumber()
    const pricing = await askPrice(order, () => question.current === own && isSamePerson())
    if (question.current === own) {
      question.current = null
      setIsPricing(false)
      // Once WeChat opens, what is tapped comes too late.
    } else if (pricing.kind !== 'handed_off') return
    // That the login has ended was told already.
    if (!isSamePerson()) return

    switch (pricing.kind) {
      case 'priced':
        run.reset()
        setIsEarlierPayment(false)
        setSale({
          ...pricing.sale,
          priceChangeNotice: agreed && priceChangeNotice(agreed, pricing.sale, nameOf(pricing.sale)),
        })
        break
      case 'handed_off':
        giveAway()
        break
      case 'refused':
        tellRefusal(pricing.reason)
    }
  }

  async function pay() {
    if (!sale || isPricing || isPaying) return
    onPay?.(sale)
    const startedIn = currentSessionNumber()
    const end = await run.pay(purchaseOrderOf(sale))
    if (end.kind === 'failed' && startedIn !== currentSessionNumber()) return close()
    if (end.kind === 'price_again') await price(sale, sale)
    if (end.kind === 'handed_off') giveAway()
    if (end.kind === 'ended') setIsEarlierPayment(end.isEarlier)
    const isFailed = end.kind === 'failed' || (end.kind === 'ended' && end.status === 'fail')
    if (isFailed && !end.isShown) {
      close()
      notifier.toast(CASHIER_TOASTS.fail)
    }
    onPaymentEnd?.(end, sale)
  }

  function giveAway() {
    close()
    onHandedOff?.()
  }

  /** A payment that still runs goes on unseen. */
  function close() {
    question.current = null
    setIsPricing(false)
    setSale(null)
    run.reset()
  }

  return {
    /** Null while there is nothing to pay. */
    sale,
    stage,
    isPricing,
    isPaying,
    /** The sheet speaks of a payment before this one, which may have been for something else. */
    isEarlierPayment,
    /** Opens the sheet, or says why it can't. */
    async order(order: Order) {
      if (isPaying) notifier.toast(CASHIER_TOASTS.accepted)
      else await price(order)
    },
    priceAgain(outdated: Sale) {
      return price(outdated, outdated)
    },
    changeQuantity(quantity: number) {
      const isPossible =
        Number.isInteger(quantity) && quantity >= MIN_PURCHASE_QUANTITY && quantity <= MAX_PURCHASE_QUANTITY
      if (sale && stage === 'method' && !isPaying && isPossible) void price({ ...sale, quantity })
    },
    selectMethod({ previewFingerprint }: PaymentMethodOption) {
      if (sale) setSale({ ...sale, selectedPreviewFingerprint: previewFingerprint })
    },
    pay,
    close,
    retry: run.retry,
    stall: run.stall,
    /** How it stands with what was paid earlier, also a moment ago in a sheet that is closed by now. */
    resumed: isPaying && !sale ? 'open' : resumed,
    resume: run.resume,
  }
}

const isSameOrder = (one: object, other: object) => JSON.stringify(one) === JSON.stringify(other)

import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { usePageOnTop } from '@/navigation/usePageOnTop.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { useStillOpen } from '@/pagestack/useStillOpen.ts'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { SUBSCRIPTION_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import type { UnlockGuideRoute } from './buildUnlockGuide.ts'
import { loadShortage, type Shortage, type UnlockTarget } from './loadShortage.ts'
import { publishUnlockedReport } from './publishUnlockedReport.ts'
import { isCardPurchaseScopeFor } from './purchase/cardPurchaseScope.ts'
import { arrivedToast } from './purchase/cardPurchaseTexts.ts'
import { findOpenPayment } from './purchase/findOpenPayment.ts'
import type { CardFulfilment } from './purchase/readCardFulfilment.ts'
import { useCardSale } from './purchase/useCardSale.ts'
import { useRecoveryStage } from './purchase/useRecoveryStage.ts'
import { useCardConsume } from './useCardConsume.ts'

export interface OpenedReport {
  artifactId: string
  /** This unlock spent a card. */
  consumed: boolean
  /** Whoever has gone on to another page since they tapped it isn't called away from what they do now. */
  isAwaited: boolean
}

export interface ReportUnlockOptions {
  /** Opens the report, or draws it anew. The page may be left by it. */
  onOpened(report: OpenedReport): void
  /** `createReportTypeResolver()`, or an answer that the page knows. */
  resolveReportType(artifactId: string): ReportType | null | Promise<ReportType | null>
}

export type ReportUnlock = ReturnType<typeof useReportUnlock>

/**
 * Opens locked reports: with a card that the user holds, or after buying one. The page draws `UnlockGuide` and
 * `ReportCardCashier` with the answer.
 */
export function useReportUnlock(options: ReportUnlockOptions) {
  const isOnTop = usePageOnTop()
  const latest = useRef({ ...options, isOnTop })
  const isStillOpen = useStillOpen()
  useEffect(() => {
    latest.current = { ...options, isOnTop }
  })

  /** Until they open. */
  const awaited = useRef(new Set<string>())
  /** Their user has gone on to another page, and may have read them there. */
  const left = useRef(new Set<string>())
  const isStarting = useRef(false)
  const [startingId, setStartingId] = useState('')
  const cards = useCardConsume()
  /** The report whose open purchases the page tells of. */
  const followed = useRef('')
  const cashier = useCardSale({
    onFulfilled: settle,
    // It may have been opened elsewhere, or a card may have come.
    mayPay: async artifactId => needsCard(await targetOf(artifactId)),
    isResumableScope: scope => isCardPurchaseScopeFor(scope, followed.current),
  })
  /** The report whose payment takes longer than usual. Its user knows that, and may choose anew. */
  const toldOfDelay = useRef('')
  const [isFollowing, setIsFollowing] = useState(false)
  /** The user has closed the sheet over a payment whose end nobody knows yet. */
  const isPaidUnseen = cashier.isPaying && !cashier.sale
  const recoveryStage = useRecoveryStage(isFollowing ? cashier.resumed : 'none')
  const [shortage, setShortage] = useState<Shortage | null>(null)
  // Who reads the terms of a payment comes back to it.
  const isLeft = !isOnTop && !cashier.sale
  const isVisible = usePageVisible()
  useEffect(() => {
    if (isLeft) move(awaited.current, left.current)
    // Whoever leaves the app from here may come back having paid.
    else if (!isVisible) move(left.current, awaited.current)
  }, [isLeft, isVisible])

  async function start(artifactId: string) {
    if (isStarting.current || !artifactId) return
    isStarting.current = true
    setStartingId(artifactId)
    if (isOnTop) awaited.current.add(artifactId)
    try {
      await spendCard(await targetOf(artifactId))
    } finally {
      isStarting.current = false
      setStartingId('')
    }
  }

  const targetOf = async (artifactId: string): Promise<UnlockTarget> => ({
    artifactId,
    reportType: await latest.current.resolveReportType(artifactId),
  })

  async function spendCard(target: UnlockTarget) {
    if (!(await needsCard(target)) || (await isCardOnItsWay(target))) return
    // Until then no other card can be bought.
    if (isPaidUnseen) notifier.toast(CASHIER_TEXTS.confirmingText)
    else setShortage(await loadShortage(target))
  }

  /** Who has paid for the card mustn't hear that there is none. */
  async function isCardOnItsWay({ artifactId }: UnlockTarget): Promise<boolean> {
    if (toldOfDelay.current === artifactId) return false
    const payment = await findOpenPayment(artifactId).catch(() => ({ isStale: false }))
    if (!payment) return false
    if (payment.isStale) toldOfDelay.current = artifactId
    notifier.toast(CASHIER_TEXTS.confirmingText)
    return true
  }

  const isPaidElsewhere = !isFollowing && cashier.resumed === 'open'
  const lookAgain = useEffectEvent(async () => {
    if (shortage && (await isCardOnItsWay(shortage.target))) setShortage(null)
  })
  useEffect(() => {
    // Back from the mini-program: what was paid there may be the card that the guide speaks of.
    if (isPaidElsewhere) void lookAgain()
  }, [isPaidElsewhere])

  /** False: the report is open now, or the user knows why not. */
  async function needsCard({ artifactId, reportType }: UnlockTarget): Promise<boolean> {
    const startedIn = currentSessionNumber()
    const outcome = await cards.unlock(artifactId, reportType)
    if (startedIn !== currentSessionNumber()) return false
    if (outcome?.kind === 'opened') open(artifactId, outcome.consumed)
    return outcome?.kind === 'needs_card'
  }

  /** A card was bought for the report, or nobody knows yet. */
  async function settle(fulfilment: CardFulfilment, artifactId = '') {
    setShortage(null)
    if (fulfilment !== 'unlocked' && fulfilment !== 'consume') return
    const target = await targetOf(artifactId)
    if (fulfilment === 'consume') return spendCard(target)
    const { reportType } = target
    notifier.toast(arrivedToast(reportType ? REPORT_CARD_NAMES[reportType] : '报告卡'))
    open(artifactId, false)
  }

  function open(artifactId: string, consumed: boolean) {
    publishUnlockedReport(artifactId)
    setShortage(null)
    cashier.close()
    const isAwaited = awaited.current.delete(artifactId) && latest.current.isOnTop
    left.current.delete(artifactId)
    if (isStillOpen()) latest.current.onOpened({ artifactId, consumed, isAwaited })
  }

  async function follow(artifactId: string) {
    followed.current = artifactId
    setIsFollowing(artifactId !== '')
    await cashier.resume()
  }

  function take(route: UnlockGuideRoute | null | undefined) {
    if (!shortage || !route) return
    const { target, offer } = shortage
    if (route === 'buy') {
      awaited.current.add(target.artifactId)
      if (offer) void cashier.order({ offer, quantity: 1, artifactId: target.artifactId })
      return
    }
    setShortage(null)
    if (route === 'close') return
    const { reportType } = target
    routeNavigator.push(SUBSCRIPTION_PAGE_PATH, reportType ? { reportType } : {})
  }

  // Meanwhile the page tells of the payment, in place of the guide.
  const isPaymentOpen = isPaidUnseen || recoveryStage !== 'idle'
  const guide = cashier.sale || isPaymentOpen ? null : (shortage?.guide ?? null)
  return {
    /** An unlock, a purchase or its recovery is under way: no other can begin. */
    busy:
      startingId !== '' || cards.busy || cashier.isPricing || cashier.isPaying || recoveryStage !== 'idle',
    /** A purchase is being prepared. */
    launching: cashier.isPricing,
    start,
    /** The tapped report, until it's open or the user knows why not. */
    startingId,
    guide,
    onGuidePrimary: () => take(guide?.primaryRoute),
    onGuideSecondary: () => take(guide?.secondaryRoute),
    closeGuide() {
      setShortage(null)
      // What was ordered from it may still wait for its price.
      cashier.close()
    },
    cashier,
    /** Goes on with a purchase for this report that was left in the middle. */
    recoverPendingPurchase: follow,
    recoveryStage,
    dismissRecovery() {
      toldOfDelay.current = followed.current
      setShortage(null)
      void follow('')
    },
  }
}

function move(from: Set<string>, to: Set<string>) {
  for (const id of from) to.add(id)
  from.clear()
}

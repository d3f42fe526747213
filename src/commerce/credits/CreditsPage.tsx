/*
 * Puts the credits page together from separately loaded parts. The credit summary decides whether
 * the main content appears and, with the cheapest membership price, is turned into the card for
 * `MemberCredits`. The report card balance only adds an allowance. Navigation lives in two
 * functions shared by the reminder banner and the sections below it, so both lead to the same
 * places.
 */
import { useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withSignedIn } from '@/navigation/withSignedIn.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { prefetchCreditPackOffers } from '@/payments/context/prefetchCreditPackOffers.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { RECHARGE_PAGE_PATH, SUBSCRIPTION_PAGE_PATH } from '@/shared/pagePaths.ts'
import { forgetReminders } from '@/state/hooks/reminderQuery.ts'
import { useReportCardBalance } from '@/state/hooks/useReportCardBalance.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { AboutCreditsSheet } from './AboutCreditsSheet.tsx'
import { CreditsReminderBanner } from './CreditsReminderBanner.tsx'
import { MemberCredits } from './MemberCredits.tsx'
import { memberCreditsCard } from './memberCreditsCard.ts'
import { OtherCredits } from './OtherCredits.tsx'
import { reportCardAllowance } from './reportCardAllowance.ts'
import { useCheapestMembership } from './useCheapestMembership.ts'
import { useFreshCredits } from './useFreshCredits.ts'

function CreditsPage() {
  useInviteShareMessage()
  const summary = useFreshCredits(forgetReminders)
  const cards = useReportCardBalance()
  const [isAboutOpen, setIsAboutOpen] = useState(false)
  // The balance is fetched again when the page is shown, as it may have changed on another page.
  // It isn't part of the `LoadState`, so while it is missing the page simply draws no allowance.
  usePageShow(() => void cards.refetch())

  // The flag is true only once the summary has loaded and holds no subscription. While loading it
  // is false, so that a member isn't taken for someone who needs an offer.
  const price = useCheapestMembership(summary.data !== undefined && !summary.data.subscription)
  // Stays undefined until the summary is there, and the sections wait for both. The price may
  // still be on its way, so `memberCreditsCard` has to cope without one.
  const card = summary.data && memberCreditsCard(summary.data, price)
  return (
    <PageShell
      header={<SecondaryPageHeader title="订阅与积分" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
      overlay={<AboutCreditsSheet open={isAboutOpen} onClose={() => setIsAboutOpen(false)} />}
    >
      <CreditsReminderBanner onOpenMembership={openMembership} onBuyCredits={buyCredits} />
      <LoadState of={[summary]} loadingText="加载中…" failureText="暂时看不到你的积分" />
      {summary.data && card && (
        <>
          <MemberCredits
            card={card}
            allowance={cards.data ? reportCardAllowance(cards.data, card.kind === 'active') : null}
            onOpenMembership={openMembership}
          />
          <OtherCredits summary={summary.data} onBuy={buyCredits} />
          <button
            type="button"
            className="tap-area relative mx-auto mt-32 block font-body text-13 text-ink-soft underline decoration-hair underline-offset-4"
            onClick={() => setIsAboutOpen(true)}
            {...testIdProps('credits.about-entry')}
          >
            什么是积分？
          </button>
        </>
      )}
    </PageShell>
  )
}

const openMembership = () => routeNavigator.push(SUBSCRIPTION_PAGE_PATH)

function buyCredits() {
  // Started before the navigation and not awaited, so the recharge page opens without waiting for
  // the offers.
  void prefetchCreditPackOffers()
  routeNavigator.push(RECHARGE_PAGE_PATH)
}

export default wrapPage(withSignedIn(CreditsPage))

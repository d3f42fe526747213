/*
 * The subscription page: guests see what the tiers bring, logged-in users get the shop with
 * notices, tiers, cashier and confirmation dialog. useMembershipShop is called once in
 * MembershipShopView, and its result is handed to every part, so they all work on the same state.
 * Frame gives both views the same header, banner and legal footer.
 */
import type { ReactNode } from 'react'
import { LegalDocLink } from '@/account/legal/LegalDocLink.tsx'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { GuestTiers } from './GuestTiers.tsx'
import { MembershipCashier } from './MembershipCashier.tsx'
import { MembershipNotices, Notice } from './MembershipNotices.tsx'
import { PlanChangeConfirmation } from './PlanChangeConfirmation.tsx'
import { reportUnlockBanner } from './reportUnlockTier.ts'
import { TierList } from './TierList.tsx'
import { AUTO_RENEW_NOTE, SUBSCRIPTION_TERMS_NOTE } from './tierTexts.ts'
import { useMembershipShop } from './useMembershipShop.ts'

/**
 * Nothing is drawn until the session is restored; otherwise a logged-in user could see the guest
 * view first. The hooks stand before that return because React needs them to run in the same order
 * each time.
 */
export function SubscriptionPage() {
  const isRestored = useSessionRestored()
  const token = useSessionStore(session => session.token)
  const sessionNumber = useSessionStore(session => session.sessionNumber)
  useInviteShareMessage({ title: '开通塔维会员' })
  if (!isRestored) return null
  // Another login starts it anew: it may be another person's.
  return token ? <MembershipShopView key={sessionNumber} /> : <GuestView />
}

/**
 * Mounted only with a token, so the shop's hooks don't run for guests. The new key on another
 * login throws away all state held below, such as a half-finished purchase.
 */
function MembershipShopView() {
  const { reportType } = usePageQuery()
  // The report type from the page's query is passed on, so the shop knows which report the user
  // came to unlock.
  const shop = useMembershipShop(reportType)
  return (
    <Frame
      overlay={
        <>
          <MembershipCashier shop={shop} />
          <PlanChangeConfirmation planChange={shop.planChange} />
        </>
      }
    >
      <MembershipNotices shop={shop} />
      <TierList shop={shop} />
    </Frame>
  )
}

const GuestView = () => (
  <Frame>
    <GuestTiers />
  </Frame>
)

/**
 * Reads the report type itself, so guests get the unlock banner as well. The overlay is left out
 * for them, as they have nothing to pay or confirm here.
 */
function Frame({ overlay, children }: { overlay?: ReactNode; children: ReactNode }) {
  const { reportType } = usePageQuery()
  const banner = reportUnlockBanner(reportType)
  return (
    <PageShell
      header={<SecondaryPageHeader title="订阅" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
      overlay={overlay}
    >
      <div className="flex flex-col gap-14">
        {banner && <Notice testId="subscription.report-unlock-banner">{banner}</Notice>}
        {children}
      </div>
      <footer className="mt-24 text-balance text-center font-body text-12 text-ink-soft leading-[1.8]">
        <p>
          <Phrases>{SUBSCRIPTION_TERMS_NOTE}</Phrases>
        </p>
        <p>
          <Phrases>{AUTO_RENEW_NOTE}</Phrases> <LegalDocLink doc="paid" tone="body" />
        </p>
      </footer>
    </PageShell>
  )
}

export default wrapPage(SubscriptionPage)

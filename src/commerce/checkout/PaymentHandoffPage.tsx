/*
 * Checks the token from the link, then claims the payment behind it and shows a view for the
 * claim's state. Only a token of plausible length reaches Handoff, which asks for login, gets the
 * readiness and runs useHandoffClaim. A claimed handoff goes on to HandoffCashier together with
 * that readiness. Both branches use Frame, so the header and the way back stay the same.
 */
import type { ReactNode } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { usePaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { PAYMENT_HANDOFF_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { HandoffCashier, HandoffLoading } from './HandoffCashier.tsx'
import { HandoffIdentity } from './HandoffIdentity.tsx'
import { HandoffNotice } from './HandoffNotice.tsx'
import { useHandoffClaim } from './useHandoffClaim.ts'

/** Goes on with a payment that was begun elsewhere, and came here by a link. */
export function PaymentHandoffPage() {
  // A link without the parameter gives an empty token, which then fails the length check.
  const { t = '' } = usePageQuery()
  const token = t.trim()
  useInviteShareMessage()
  // Both ends count: after trimming, 16 and 128 characters pass, 15 and 129 don't. As the check
  // stands outside the login wrapper, a broken link is told at once.
  return token.length >= 16 && token.length <= 128 ? (
    <Handoff token={token} />
  ) : (
    <Frame>
      <HandoffNotice kind="missing_token" />
    </Frame>
  )
}

const Frame = ({ children }: { children: ReactNode }) => (
  <PageShell
    header={<SecondaryPageHeader title="确认支付" onBack={backOrHome} />}
    bodyClassName="px-20 pb-32"
  >
    <div {...testIdProps('payment-handoff.body')}>{children}</div>
  </PageShell>
)

/**
 * Wrapped once at module level; wrapping during a render would make a new component type each time
 * and lose the claim's state.
 */
const Handoff = withLoginRequired(({ token }: { token: string }) => {
  const readiness = usePaymentReadiness('checkout')
  const { claim, claimAgain } = useHandoffClaim(token, readiness)

  function content() {
    switch (claim.kind) {
      case 'loading':
        return <HandoffLoading readiness={readiness} />
      case 'claimed':
        return <HandoffCashier handoff={claim.handoff} readiness={readiness} />
      case 'actor_mismatch':
        return <HandoffIdentity product={claim.product} />
      case 'failed':
        return (
          <HandoffNotice
            kind="failed"
            message={claim.message}
            action={{ label: '重试', onTap: claimAgain }}
          />
        )
      // The remaining kinds go straight to the notice, so TypeScript accepts a new claim kind here
      // only if the notice has a text for it.
      default:
        return <HandoffNotice kind={claim.kind} />
    }
  }
  return <Frame>{content()}</Frame>
}, PAYMENT_HANDOFF_PAGE_PATH)

export default wrapPage(PaymentHandoffPage)

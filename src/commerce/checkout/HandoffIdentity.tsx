/*
 * Shows the prompt for a claim that came back as actor_mismatch. The product may be null; then the
 * card with title and quantity is left out, and the prompt and its button remain. Nothing is
 * claimed or paid from here: the one action pushes the login page, and PaymentHandoffPage takes up
 * the claim.
 */
import { currentAuthRedirectPath } from '@/platform/currentAuthRedirectPath.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { shixiongAvatarUrl } from '@/ui/tokens/defaultAvatars.ts'
import type { HandoffProduct } from './useHandoffClaim.ts'

/**
 * The path is read at the tap and not when the module loads, so it is that of the page the user is
 * on then. It travels as the redirect parameter; without it the login page wouldn't be told which
 * payment to return to.
 */
const openLogin = () => routeNavigator.push(LOGIN_PAGE_PATH, { redirect: currentAuthRedirectPath() })

/** The payment belongs to another account: its owner signs in, and comes back to it. */
export const HandoffIdentity = ({ product }: { product: HandoffProduct | null }) => (
  <div
    className="flex flex-col items-center pt-40 text-center font-body"
    {...testIdProps('payment-handoff.state.actor_mismatch')}
  >
    <span className="flex size-96 items-center justify-center rounded-full border border-hair-2 bg-[radial-gradient(circle_at_35%_28%,var(--seal-hi),var(--seal-lo))]">
      <img src={shixiongAvatarUrl} alt="" className="size-80 rounded-full object-cover" />
    </span>
    <p className="mt-20 text-12 text-ink-soft tracking-widest">身份确认</p>
    <h2 className="mt-4 font-brush text-24 text-ink">继续支付</h2>
    <p className="mt-8 text-14 text-ink-soft">请先登录发起支付的账号。</p>
    {product && (
      <p className="mt-20 w-full rounded-card border border-hair bg-paper-card px-16 py-14 text-15 text-ink">
        <span className="mb-4 block text-12 text-ink-soft">本次购买</span>
        {product.title} × {product.purchaseQuantity}
      </p>
    )}
    <Button
      variant="primary"
      size="tall"
      className="mt-24 w-full"
      onClick={openLogin}
      data-testid="payment-handoff.sign-in"
    >
      换账号登录
    </Button>
  </div>
)

import { backOrHome } from '@/navigation/backOrHome.ts'
import { useGiveWay } from '@/navigation/useGiveWay.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { FloatingBackButton } from '@/ui/FloatingBackButton.tsx'
import { PageShell } from '@/ui/PageShell.tsx'
import { Typography } from '@/ui/Typography.tsx'
import { OrderList } from './OrderList.tsx'

export function OrdersPage() {
  const isSignedIn = useSignedInOrLogin()

  return (
    <PageShell
      header={
        <h1 className="mt-[56px] mb-8 flex h-[38px] shrink-0 items-center justify-center text-ink">
          <Typography level="ritual-lg">订单记录</Typography>
        </h1>
      }
      // The cards fade out below the title, which has no line to end them at.
      bodyClassName="px-16 pt-16 pb-32 [mask-image:linear-gradient(transparent,black_calc(16*var(--spacing)))]"
      overlay={<FloatingBackButton onBack={backOrHome} />}
    >
      {isSignedIn && <OrderList />}
    </PageShell>
  )
}

/** Unlike other pages of an account, this one is not returned to after the login. */
function useSignedInOrLogin(): boolean {
  const isRestored = useSessionRestored()
  const hasToken = useSessionStore(({ token }) => token !== null)
  useGiveWay(isRestored && !hasToken ? LOGIN_PAGE_PATH : null)
  return isRestored && hasToken
}

export default wrapPage(OrdersPage)

import { useEffect } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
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
        <h1 className="mt-[56px] mb-24 flex h-[38px] shrink-0 items-center justify-center text-ink">
          <Typography level="ritual-lg">订单记录</Typography>
        </h1>
      }
      bodyClassName="px-16 pb-32"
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
  const isVisible = usePageVisible()
  const { key } = usePage()

  useEffect(() => {
    if (isRestored && !hasToken && isVisible && pageStack.top()?.key === key)
      routeNavigator.replace(LOGIN_PAGE_PATH)
  }, [isRestored, hasToken, isVisible, key])

  return isRestored && hasToken
}

export default wrapPage(OrdersPage)

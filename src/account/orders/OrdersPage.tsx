/*
 * Puts the order list into the page frame, with the title as its header and the back button as an
 * overlay. The list loads its own data, so the page passes it nothing.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withSignedIn } from '@/navigation/withSignedIn.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { FloatingBackButton } from '@/ui/frame/FloatingBackButton.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { Typography } from '@/ui/Typography.tsx'
import { OrderList } from './OrderList.tsx'

function OrdersPage() {
  useInviteShareMessage()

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
      <OrderList />
    </PageShell>
  )
}

/**
 * The order of wrapping matters: withSignedIn encloses the page, so its hooks and the list's query
 * run inside the sign-in wrapper, and wrapPage encloses both.
 */
export default wrapPage(withSignedIn(OrdersPage))

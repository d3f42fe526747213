/*
 * Tells the visitor that the address leads nowhere and offers one way out, the landing page. The
 * button uses reLaunch rather than push, as there is no use in coming back to this page.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LANDING_PAGE_PATH } from '@/shared/pagePaths.ts'
import { Button } from '@/ui/Button.tsx'
import { Typography } from '@/ui/Typography.tsx'

export default function NotFoundPage() {
  return (
    <main className="flex min-h-full flex-col items-center justify-center gap-12 bg-paper px-32 text-center">
      <Typography level="ritual-lg" className="text-ink">
        页面不存在
      </Typography>
      <Typography level="label-sm" className="text-ink-soft">
        你访问的页面找不到了（404）。
      </Typography>
      <Button
        variant="primary"
        className="mt-24 w-full max-w-[280px]"
        onClick={() => routeNavigator.reLaunch(LANDING_PAGE_PATH)}
      >
        回首页
      </Button>
    </main>
  )
}

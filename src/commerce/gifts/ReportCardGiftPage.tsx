/*
 * Serves the gift address with a header and the pointer to the mini-program, behind the login
 * requirement.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { GIFT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { GiftsElsewhere } from './GiftsElsewhere.tsx'

const ReportCardGiftPage = () => (
  <PageShell header={<SecondaryPageHeader title="送卡" onBack={backOrHome} />}>
    <GiftsElsewhere tid="gift.weapp-only" />
  </PageShell>
)

/**
 * The login wrapper is given this page's own path, so it must match the address the page is served
 * under.
 */
export default wrapPage(withLoginRequired(ReportCardGiftPage, GIFT_PAGE_PATH))

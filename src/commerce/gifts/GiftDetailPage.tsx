/*
 * Shows the giver one gift, found by the giftId in the page's query. GiftDetailPage deals with a
 * gift that is missing, loading or failed, and mounts Receipt once there is data. Receipt has
 * giftDetailView work out the note and whether giving again is offered, and passes the same view
 * on to the status card. The giver's own name and picture come from a separate profile query, so
 * the receipt doesn't wait for them.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportCardGift } from '@/api/commerce/parseReportCardGift.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { replaceRoute } from '@/navigation/replaceRoute.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { resolveIdentityAvatarUrl } from '@/shared/chat/identityAvatarUrl.ts'
import { GIFT_DETAIL_PAGE_PATH, GIFT_PAGE_PATH, GIFT_SENT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { GiftIllustration } from '@/ui/reportCard/GiftIllustration.tsx'
import { GIFT_ILLUSTRATION_SCALES } from '@/ui/reportCard/giftLook.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GiftStatusCard } from './GiftStatusCard.tsx'
import { GIFT_FROM_SENT, giftDetailView } from './giftDetailView.ts'
import { useGiftDetail } from './giftHooks.ts'

/** The giver's receipt. */
export function GiftDetailPage() {
  // The default keeps giftId a string for useGiftDetail when the page is opened without one.
  const { giftId = '', from } = usePageQuery()
  const gift = useGiftDetail(giftId)
  // Someone who came from the list of sent gifts goes back to it. Otherwise the list is opened in
  // place of this page: GiftConfirmPage, for one, passes no `from`.
  const leave = () => (from === GIFT_FROM_SENT ? backOrHome() : replaceRoute(GIFT_SENT_PAGE_PATH))

  return (
    <PageShell
      header={<SecondaryPageHeader title="领取详情" onBack={leave} />}
      bodyClassName="px-20 pt-28 pb-32"
    >
      {gift.isMissing ? (
        <p
          className="pt-96 text-center font-body text-14 text-ink-soft"
          {...testIdProps('gift-detail.not-found')}
        >
          这份赠送记录不存在，或不属于你
        </p>
      ) : (
        <div className="flex min-h-full flex-col">
          <LoadState of={[gift]} loadingText="加载中…" failureText={'暂时看不到这份记录\n稍后再试'} />
          {gift.data && <Receipt gift={gift.data} loadedAtMs={gift.dataUpdatedAt} />}
        </div>
      )}
    </PageShell>
  )
}

/**
 * A component of its own, so that the profile is asked for only once there is a gift to show, and
 * the gift needs no null checks here.
 */
function Receipt({ gift, loadedAtMs }: { gift: ReportCardGift; loadedAtMs: number }) {
  // Undefined until the profile is there, and then the illustration gets neither name nor picture.
  // A name made of spaces is trimmed to an empty text, which `||` below turns into undefined; `??`
  // would keep it.
  const identity = useProfileMe(true, quietApiClient).data?.identity
  // The view is given the time at which the data arrived, not the present, so that time stays the
  // same across renders until the gift is fetched again.
  const view = giftDetailView(gift, loadedAtMs)
  return (
    <>
      <div className="flex justify-center" {...testIdProps('gift-detail.content')}>
        <GiftIllustration
          scale={GIFT_ILLUSTRATION_SCALES.claimDetail}
          polaroid={{
            reportTypes: gift.items.map(({ reportType }) => reportType),
            totalQuantity: gift.totalQuantity,
            message: gift.message,
            fromName: identity?.displayName.trim() || undefined,
            fromAvatarUrl: identity && resolveIdentityAvatarUrl(identity),
          }}
          testIdPrefix="gift-detail-illustration"
        />
      </div>
      <GiftStatusCard gift={gift} view={view} />
      {view.againVisible && (
        <Button
          variant="secondary"
          className="mt-20 self-center"
          onClick={() => routeNavigator.push(GIFT_PAGE_PATH)}
          data-testid="gift-detail.give-again"
        >
          再送一份
        </Button>
      )}
      <p
        className="mt-auto text-balance pt-32 text-center font-body text-12 text-ink-soft leading-[1.7]"
        {...testIdProps('gift-detail.note')}
      >
        {view.noteText}
      </p>
    </>
  )
}

/**
 * The default export adds the login requirement and the page wrapper; the named export is the bare
 * component without either.
 */
export default wrapPage(withLoginRequired(GiftDetailPage, GIFT_DETAIL_PAGE_PATH))

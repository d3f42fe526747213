/*
 * Builds what a shared link shows and where it leads: to the claim page with a gift's token, or to
 * the landing page when there is no gift.
 */
import type { ShareMessage } from '@/pagestack/shareMessage.ts'
import { defaultShareCoverUrl, giftShareCoverUrl } from '@/platform/assetUrl.ts'
import { LANDING_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { DEFAULT_SHARE_TITLE } from '@/shared/shareTexts.ts'

/** Lies in the mini-program. */
const GIFT_CLAIM_PAGE_PATH = '/pages/gift-claim/index'

/**
 * The token is encoded so that characters with a meaning in a query string can't change the
 * address.
 */
export const giftClaimPath = (claimToken: string) =>
  `${GIFT_CLAIM_PAGE_PATH}?t=${encodeURIComponent(claimToken)}`

export const giftShareMessage = (claimToken: string, reportTypes: readonly ReportType[]): ShareMessage => ({
  title: '查收这份礼物，快拆开看看',
  path: giftClaimPath(claimToken),
  imageUrl: giftShareCoverUrl(reportTypes),
})

/** While there is no gift to take. */
export const plainShareMessage = (): ShareMessage => ({
  title: DEFAULT_SHARE_TITLE,
  path: LANDING_PAGE_PATH,
  imageUrl: defaultShareCoverUrl,
})

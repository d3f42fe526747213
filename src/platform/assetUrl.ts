/*
 * Makes the addresses of static pictures and sounds. When the module loads, the settings are
 * turned once into two origins and a release tag, from which the base constants are built. Callers
 * pass one of these bases and a file name to `assetUrl`, which joins them and appends the tag.
 */
import { settings } from '@config/settings'
import { type ReportType, reportTable } from '@/shared/reports/reportTypes.ts'

interface OriginSettings {
  apiOrigin: string
  publicWebOrigin: string
  assetOriginOverride: string
}

export function assetOrigins({ apiOrigin, publicWebOrigin, assetOriginOverride }: OriginSettings) {
  const isPublic = /^https:/i.test(apiOrigin) && !/localhost|127\.0\.0\.1|0\.0\.0\.0/i.test(apiOrigin)
  const avatar = isPublic ? apiOrigin : publicWebOrigin
  // `||` makes an empty override count as none. Avatars ignore the override altogether.
  return { avatar, asset: assetOriginOverride || avatar }
}

export function assetRelease(releaseId: string): string {
  // Keeps only characters that need no escaping in a query: "a1/..?b" becomes "a1..b".
  return releaseId.replace(/[^A-Za-z0-9_.-]/g, '') || 'dev'
}

const { asset: ASSET_ORIGIN, avatar: AVATAR_ORIGIN } = assetOrigins(settings)
const ASSET_RELEASE = assetRelease(settings.releaseId)

export const LIUYAO_IMAGE_BASE = `${ASSET_ORIGIN}/images/liuyao`
export const RITUAL_AUDIO_BASE = `${ASSET_ORIGIN}/audio/ritual`
export const AVATAR_IMAGE_BASE = `${AVATAR_ORIGIN}/images/avatar`
export const GOODS_IMAGE_BASE = `${ASSET_ORIGIN}/images/goods`
export const REPORT_CARD_IMAGE_BASE = `${ASSET_ORIGIN}/images/report-cards`
export const CEMING_SHARE_IMAGE_BASE = `${ASSET_ORIGIN}/images/ceming-share`
export const MINGSHU_IMAGE_BASE = `${ASSET_ORIGIN}/images/mingshu`
export const APP_INFO_IMAGE_BASE = `${ASSET_ORIGIN}/images/app-info`
export const BRAND_IMAGE_BASE = `${ASSET_ORIGIN}/images/brand`
export const SHARE_IMAGE_BASE = `${ASSET_ORIGIN}/images/share`
export const SCENERY_IMAGE_BASE = `${ASSET_ORIGIN}/images/scenery`
export const ONBOARDING_IMAGE_BASE = `${ASSET_ORIGIN}/images/onboarding`

/** The address of a picture or sound on the static host; a new release never shows an old cached copy. */
export function assetUrl(base: string, path: string): string {
  // Leading slashes are removed, so "//coin.png" and "coin.png" give the same address.
  const url = `${base}/${path.replace(/^\/+/, '')}`
  // A path with a query of its own gets the tag as a further parameter: "coin.png?w=2" ends in
  // "?w=2&v=" and the release.
  return `${url}${url.includes('?') ? '&' : '?'}v=${ASSET_RELEASE}`
}

/** The file name of a picture's small copy, to be given to `assetUrl`. */
export function thumbUrl(path: string): string {
  // Other types, such as "c.gif", come back unchanged and so lead to the full picture.
  return path.replace(/\.(png|jpe?g|webp)$/i, '.thumb.webp')
}

export const defaultShareCoverUrl = assetUrl(SHARE_IMAGE_BASE, settings.defaultShareCover)
/** The logo in the middle of QR codes. */
export const brandLogoQrUrl = assetUrl(BRAND_IMAGE_BASE, 'tavik-logo-qr.png')

export const GIFT_SHARE_COVER_MULTI = 'gift-share-cover-multi.jpg'
export const GIFT_SHARE_COVERS: Readonly<Record<ReportType, string>> = Object.freeze(
  reportTable((_, type) => [type, `gift-share-cover-${type}.jpg`]),
)

export function giftShareCoverUrl(reportTypes: readonly ReportType[]): string {
  // The set removes duplicates, so two reports of one kind still get that kind's cover. An empty
  // list leaves `only` undefined and, like a mixture, gets the common cover.
  const [only, ...others] = new Set(reportTypes)
  const cover = only && others.length === 0 ? GIFT_SHARE_COVERS[only] : GIFT_SHARE_COVER_MULTI
  return assetUrl(SHARE_IMAGE_BASE, cover)
}

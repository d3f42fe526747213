/*
 * Builds the urls of the built-in avatars and remembers, as long as the module lives, which avatar
 * urls have loaded. The preload fills that set from the onload of its images, and markAvatarLoaded
 * takes urls from other callers too.
 */
import { AVATAR_IMAGE_BASE, assetUrl } from '@/platform/assetUrl.ts'

export const shixiongAvatarUrl = assetUrl(AVATAR_IMAGE_BASE, 'shixiong-ink-avatar.png')
export const defaultFemaleAvatarUrl = assetUrl(AVATAR_IMAGE_BASE, 'default-user-female-avatar.png')
export const defaultMaleAvatarUrl = assetUrl(AVATAR_IMAGE_BASE, 'default-user-male-avatar.png')

export const DEFAULT_AVATAR_URLS: readonly string[] = [
  shixiongAvatarUrl,
  defaultFemaleAvatarUrl,
  defaultMaleAvatarUrl,
]

const loadedAvatarUrls = new Set<string>()
let hasPreloadStarted = false

export function markAvatarLoaded(url: string): void {
  if (url) loadedAvatarUrls.add(url)
}

export const isAvatarLoaded = (url: string | null | undefined) =>
  Boolean(url) && loadedAvatarUrls.has(url ?? '')

/** Most screens show one of these three: fetched early, they appear without a placeholder. */
export function preloadDefaultAvatars(): void {
  if (hasPreloadStarted) return
  // Set before the loop, so a second call creates no images even while the first ones still load.
  hasPreloadStarted = true
  for (const url of DEFAULT_AVATAR_URLS) {
    const image = new Image()
    // An image that fails never gets here, so its url stays unmarked.
    image.onload = () => markAvatarLoaded(url)
    image.src = url
  }
}

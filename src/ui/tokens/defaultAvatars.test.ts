/*
 * Runs the preload against a fake Image that records its instances, so nothing is fetched and the
 * test decides which load finishes.
 */
import { expect, test, vi } from 'vitest'
import {
  DEFAULT_AVATAR_URLS,
  defaultMaleAvatarUrl,
  isAvatarLoaded,
  markAvatarLoaded,
  preloadDefaultAvatars,
} from './defaultAvatars.ts'

test('the default avatars are fetched once, and only arrived ones count as loaded', () => {
  const images: { src: string; onload?: () => void }[] = []
  vi.stubGlobal(
    'Image',
    class {
      src = ''
      constructor() {
        images.push(this)
      }
    },
  )
  preloadDefaultAvatars()
  preloadDefaultAvatars()
  expect(images.map(image => image.src)).toEqual(DEFAULT_AVATAR_URLS)

  // Only the last image, the male avatar's, reports its load; the other two stay pending.
  images.at(-1)?.onload?.()
  expect(DEFAULT_AVATAR_URLS.filter(isAvatarLoaded)).toEqual([defaultMaleAvatarUrl])

  markAvatarLoaded('')
  expect(isAvatarLoaded('')).toBe(false)
})

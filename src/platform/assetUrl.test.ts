/*
 * Checks how static addresses are put together: which origin serves pictures and avatars, how
 * base, path and release are joined, and which file names stand for thumbnails and gift covers.
 * Origins and releases are tested with values passed in, the rest with the settings of the test
 * run.
 */
import { expect, test } from 'vitest'
import {
  assetOrigins,
  assetRelease,
  assetUrl,
  giftShareCoverUrl,
  SHARE_IMAGE_BASE,
  thumbUrl,
} from './assetUrl.ts'

const WEB = 'https://web.example'

// The override moves pictures but never avatars. A plain http or local API can't serve either, and
// the capitals in "LocalHost" must not hide that.
test.each([
  {
    apiOrigin: 'https://api.example',
    override: '',
    asset: 'https://api.example',
    avatar: 'https://api.example',
  },
  {
    apiOrigin: 'https://api.example',
    override: 'https://cdn.example',
    asset: 'https://cdn.example',
    avatar: 'https://api.example',
  },
  { apiOrigin: 'http://api.example', override: '', asset: WEB, avatar: WEB },
  { apiOrigin: 'https://LocalHost:3000', override: '', asset: WEB, avatar: WEB },
  {
    apiOrigin: 'https://127.0.0.1',
    override: 'https://cdn.example',
    asset: 'https://cdn.example',
    avatar: WEB,
  },
])(
  'with the API at $apiOrigin and the override "$override", pictures come from $asset',
  ({ apiOrigin, override, asset, avatar }) => {
    const settings = { apiOrigin, publicWebOrigin: WEB, assetOriginOverride: override }
    expect(assetOrigins(settings)).toEqual({ asset, avatar })
  },
)

test('an address holds one slash after the base, and the release', () => {
  // "v=dev" relies on the release in the test settings.
  expect(assetUrl('https://a.example/images', '//coin.png')).toBe('https://a.example/images/coin.png?v=dev')
  expect(assetUrl('https://a.example/images', 'coin.png?w=2')).toBe(
    'https://a.example/images/coin.png?w=2&v=dev',
  )
  // Slash and question mark go, dots stay. Where no character is left, "dev" steps in.
  expect(assetRelease('a1/..?b')).toBe('a1..b')
  expect(assetRelease('版本')).toBe('dev')
})

test('thumbnails exist for the usual picture types', () => {
  expect(['a.PNG', 'b.jpeg', 'c.gif', 'd.png.txt'].map(thumbUrl)).toEqual([
    'a.thumb.webp',
    'b.thumb.webp',
    'c.gif',
    'd.png.txt',
  ])
})

test('a gift of one kind has its own cover, any other the common one', () => {
  const cover = (name: string) => assetUrl(SHARE_IMAGE_BASE, `gift-share-cover-${name}.jpg`)
  // The same kind twice still counts as one.
  expect(giftShareCoverUrl(['liuyao', 'liuyao'])).toBe(cover('liuyao'))
  expect(giftShareCoverUrl(['liuyao', 'hepan'])).toBe(cover('multi'))
  expect(giftShareCoverUrl([])).toBe(cover('multi'))
})

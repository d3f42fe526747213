import { assetUrl, LIUYAO_IMAGE_BASE } from '@/platform/assetUrl.ts'

const image = (file: string) => assetUrl(LIUYAO_IMAGE_BASE, file)

export const LIUYAO_IMAGES = {
  // The files are named after what stands on the coin, the keys after what it counts as.
  coinYang: image('coin-yin.png'),
  coinYin: image('coin-yang.png'),
  shellBrass: image('shell-brass.png'),
  censer: image('censer-bagua.png'),
  shakeIcon: image('shake-icon.png'),
} as const

/** So that coins and shell are there when the hand reaches for them. */
export function preloadLiuyaoImages() {
  if (typeof Image === 'undefined') return
  for (const url of Object.values(LIUYAO_IMAGES)) new Image().src = url
}

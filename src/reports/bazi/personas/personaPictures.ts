import { assetUrl, MINGSHU_IMAGE_BASE } from '@/platform/assetUrl.ts'
import { SEXAGENARY_PAIRS } from '@/shared/charts/chartSymbols.ts'
import type { Gender } from '@/shared/Subject.ts'
import { pad2 } from '@/shared/values.ts'

/** The picture of a day pillar, by its place in the cycle. */
export function rizhuImageUrl(pair: string): string | undefined {
  const place = SEXAGENARY_PAIRS.indexOf(pair) + 1
  return place > 0 ? assetUrl(MINGSHU_IMAGE_BASE, `rizhu/rizhu-${pad2(place)}.png`) : undefined
}

export const personaBackgroundUrl = (gender?: Gender) =>
  assetUrl(MINGSHU_IMAGE_BASE, gender === 'female' ? 'renge_bg_female.jpg' : 'renge_bg_male.jpg')

/*
 * Holds the measures, colours and labels of the gift picture and builds its bow as an SVG.
 * `giftBowDataUri` runs a spec such as `GIFT_BOW_SPEC` through `giftBowSvg` and makes the result
 * usable as an image source.
 */
import { svgDataUri } from '../icons/svgDataUri.ts'

/**
 * The unscaled size, together with `HEIGHT`. The classes `h-240 w-264` of the drawing repeat it
 * and have to change along with it.
 */
const WIDTH = 264
const HEIGHT = 240

export const GIFT_ILLUSTRATION_SCALES = {
  wechatCover: 0.909,
  wechatBubble: 0.826,
  claimDetail: 0.85,
  native: 1,
} as const

export const GIFT_ILLUSTRATION_COLORS = {
  wrap: '#f1ebdf',
  tray: '#e8e1d2',
  note: '#3a332e',
  stampGround: 'rgba(253,249,242,.92)',
  motifInk: 'rgba(40,32,24,.05)',
  bowStroke: 'rgba(194,96,17,.55)',
} as const

/** The card's ground. */
export const GIFT_STAMP_RGB = '171, 79, 68'

export const GIFT_MOTIFS = { lucky: '吉', proper: '宜' } as const
export const GIFT_FROM_LABEL = 'From：'

/**
 * The keys make up `GiftStamp`, so a new entry widens that type.
 */
export const GIFT_STATUS_STAMPS = { returned: '已退回', taken: '已被领走', expired: '已过期' } as const
export type GiftStamp = keyof typeof GIFT_STATUS_STAMPS

/** In design pixels. */
export const giftIllustrationSize = (scale: number) => ({
  width: Math.round(WIDTH * scale),
  height: Math.round(HEIGHT * scale),
})

interface GiftBow {
  width: number
  height: number
  stroke: string
}

export const GIFT_BOW_VIEWBOX = '0 0 54 34'
export const GIFT_BOW_SPEC: GiftBow = { width: 54, height: 34, stroke: GIFT_ILLUSTRATION_COLORS.bowStroke }

/**
 * All four lines start at the knot, 27,17, the middle of the view box. The first two are the
 * loops, mirror images of each other.
 */
const BOW_LINES = [
  'M27 17C21 6 7 2 5 10c-2 8 12 11 22 7',
  'M27 17C33 6 47 2 49 10c2 8-12 11-22 7',
  'M27 17c-1 5-3 9-7 13',
  'M27 17c1 5 4 9 8 12',
]

export const giftBowSvg = ({ width, height, stroke }: GiftBow) =>
  [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${GIFT_BOW_VIEWBOX}" fill="none"`,
    ` stroke="${stroke}" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">`,
    ...BOW_LINES.map(line => `<path d="${line}"/>`),
    `<circle cx="27" cy="17" r="2.6" fill="${stroke}" stroke="none"/></svg>`,
  ].join('')

export const giftBowDataUri = (bow: GiftBow) => svgDataUri(giftBowSvg(bow))

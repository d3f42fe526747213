/*
 * Lists the brand fonts, each with the address under the static host from which the web version
 * loads it.
 */
import { settings } from '@config/settings.ts'

export interface BrandFont {
  family: string
  h5Source: string
}

const FONT_FOLDER = `${settings.staticHost}/fonts`

/** The face of all text but the chat's. */
export const BODY_FONT: BrandFont = {
  family: 'Tavik Fangsong',
  h5Source: `${FONT_FOLDER}/tavik-fangsong.907be6b3.woff2`,
}

/**
 * This source is a stylesheet, whereas the others are single font files.
 */
export const CHAT_FONT: BrandFont = { family: 'LXGW WenKai', h5Source: `${FONT_FOLDER}/lxgw/style.css` }

export const BRAND_FONTS: readonly BrandFont[] = [
  { family: 'Ma Shan Zheng', h5Source: `${FONT_FOLDER}/ma-shan-zheng.woff2` },
  { family: 'Long Cang', h5Source: `${FONT_FOLDER}/long-cang.woff2` },
  CHAT_FONT,
  BODY_FONT,
]

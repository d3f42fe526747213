import type { CSSProperties } from 'react'
import type { ColorRemap } from '../kit/colorText.ts'

const INKS = {
  frame: 'rgba(193,73,53,0.26)',
  tint: 'rgba(193,73,53,0.06)',
  'card-line': 'rgba(193,73,53,0.24)',
  dashes: 'rgba(193,73,53,0.22)',
  school: '#a69b8f',
  dice: '#8a7857',
  bar: '#3d2b1f',
  rule: '#f0e8d0',
  place: '#5a4a32',
  self: '#1f7a4d',
  other: '#1f5a7a',
}

/** The sheet's own colours in the theme's tone, as the custom properties --gua-frame and so on. */
export const guashuInks = (remap: ColorRemap) =>
  Object.fromEntries(
    Object.entries(INKS).map(([name, ink]) => [`--gua-${name}`, remap(ink)]),
  ) as CSSProperties

/*
 * Shows one trigram as a card: its place, name and symbol, its element with its polarity, and its
 * number if it has one. The element sets the background and the text colour, while the polarity
 * styles the symbol and its own character. Fixed colours pass through remap to follow the theme;
 * those from wuxingHexByHanzi are used as they are.
 */
import type { CSSProperties } from 'react'
import type { ElementChar } from '@/shared/charts/chartSymbols.ts'
import { TRIGRAM_SYMBOLS, type Trigram } from '@/shared/charts/trigramSymbols.ts'
import { wuxingHexByHanzi } from '@/ui/tokens/wuxing.ts'
import type { ColorRemap } from '../kit/colorText.ts'
import { useThemeColor } from '../kit/useThemeColor.ts'
import type { TrigramInfo } from './trigramInfo.ts'

const ELEMENT_CARD_TINTS: Readonly<Record<string, string>> = {
  金: '#e8e3ce',
  木: '#e4eee2',
  水: '#e3edf4',
  火: '#f6e2db',
  土: '#efe6cf',
}

/**
 * The eight neighbours of the centre: three by three offsets without the pair of zeros, which
 * would lie right under the glyph and add nothing to its outline.
 */
const OUTLINE_OFFSETS = [-0.6, 0, 0.6].flatMap(x => [-0.6, 0, 0.6].map(y => [x, y]).filter(([, y]) => x || y))

/** Yang is white: an outline of shadows keeps it readable on the pale card. */
const yangStyle = (remap: ColorRemap): CSSProperties => ({
  color: remap('#ffffff'),
  textShadow: [
    `0 0 1px ${remap('rgba(28,25,21,0.95)')}`,
    ...OUTLINE_OFFSETS.map(([x, y]) => `${x}px ${y}px 0 ${remap('rgba(28,25,21,0.9)')}`),
  ].join(),
})

export function TrigramCard({ trigram, label }: { trigram: TrigramInfo; label: '上' | '下' }) {
  const remap = useThemeColor()
  const { name, wx, yinYang, xs } = trigram
  // The element is whatever text the server sent, so only an own key of the table counts; others
  // get the dark brown.
  const element = Object.hasOwn(wuxingHexByHanzi, wx) ? wuxingHexByHanzi[wx as ElementChar] : remap('#3d2b1f')
  // An unknown polarity is "" and takes the dark style, too.
  const polarity = yinYang === '阳' ? yangStyle(remap) : { color: remap('#1c1915') }
  return (
    <div
      className="flex flex-1 flex-col items-center justify-center gap-4 rounded-10 py-8 text-11 leading-none"
      style={{ background: remap(ELEMENT_CARD_TINTS[wx] ?? '#f3eee6'), color: element }}
    >
      <span>{label}</span>
      <span className="flex items-baseline gap-4 font-brush text-24">
        {name}
        <span className="text-20" style={polarity}>
          {TRIGRAM_SYMBOLS[name as Trigram]}
        </span>
      </span>
      <span className="text-13">
        {wx}
        {yinYang && (
          <>
            {' · '}
            <span className="font-semibold font-ui text-14" style={polarity}>
              {yinYang}
            </span>
          </>
        )}
      </span>
      {xs !== null && <span>先天数 {xs}</span>}
    </div>
  )
}

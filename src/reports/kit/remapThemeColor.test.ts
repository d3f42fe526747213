/*
 * Pins which colours the palette replaces and in which notation the answer comes back: hex for
 * hex, otherwise the table's own text.
 */
import { expect, test } from 'vitest'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'
import { remapThemeColor } from './remapThemeColor.ts'

test.each([
  { color: '#BD4A32', champagne: '#bd6c32' },
  { color: '#383229', champagne: '#34312d' },
  { color: 'rgb(56,50,41)', champagne: 'rgb(52, 49, 45)' },
  { color: 'rgba(189, 74, 50, 0.05)', champagne: 'rgba(189,108,50,.05)' },
  { color: 'rgba(189,74,50,0.10)', champagne: 'rgba(189,108,50,.1)' },
  { color: 'OKLCH(.465 .11 28)', champagne: 'oklch(.465 .11 45)' },
])('$color becomes $champagne', ({ color, champagne }) => {
  expect(remapThemeColor(color)).toBe(champagne)
})

// Only rgb, rgba and six-digit hex are compared by value, so 0.465 isn't recognised as the table's
// .465.
test.each(['oklch(0.465 0.11 28)', '#FFF', 'var(--paper)', ' #ABCDEF ', ...Object.values(wuxingHex)])(
  '%j stays as it is',
  color => expect(remapThemeColor(color)).toBe(color),
)

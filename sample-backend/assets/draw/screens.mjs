/*
 * Draws phone screens by hand as SVG: choosing a person, and casting coins. Small helpers return
 * markup strings, which the exported functions place at fixed coordinates and pass to `picture`.
 * The light screen goes through `screen` for its background, while the dark casting screen calls
 * `picture` itself. A QR code picture is built here as well, from the grid that `encode` returns.
 */
import { encode } from 'uqr'
import { brushText, CINNABAR, INK, picture, seal, serifText } from './ink.mjs'
import { sun } from './nature.mjs'
import { trigramRing, yangCoin } from './objects.mjs'

/**
 * Same size as the browser viewport in screenshots.mjs.
 */
const [W, H] = [375, 700]
/**
 * `words` goes into the markup unescaped, so it must not hold `&` or `<`. With anchor 'middle' or
 * 'end', x is the centre or right edge of the text.
 */
const text = (x, y, words, { size = 15, color = INK, anchor = 'start', weight = 400 } = {}) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="Noto Sans CJK SC" font-weight="${weight}" text-anchor="${anchor}" fill="${color}">${words}</text>`
/**
 * A fill of 'none' together with a `line` colour gives an outlined box; without `line` there is no
 * border.
 */
const box = (x, y, w, h, fill, { r = 14, line = 'none' } = {}) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" stroke="${line}"/>`

/**
 * The rule at y 72 closes the header; content begins below it.
 */
const header = title => `${text(26, 53, '‹', { size: 28 })}${text(W / 2, 50, title, { size: 17, anchor: 'middle', weight: 500 })}<path d="M0 72h${W}" stroke="#e4e4e2"/>`
const screen = content => picture(W, H, content, { background: '#f5f6f5', scale: 0.4, density: 2 })

/**
 * Cards are 88 high and 100 apart: the four start at 96, 196, 296 and 396, and the last ends at
 * 484, just above the box at 500. A fifth would run into it. Index 0 is falsy, which gives the
 * first card the red border of the chosen one.
 */
export const subjectScreen = () => {
  const people = [['我自己', '公历 1990年7月10日 12:00', '本人'], ['妈妈', '农历 1963年闰四月十二', '家人'], ['沈知微', '公历 1992年3月21日 8:35', '恋人'], ['周砚', '公历 1989年11月2日 时辰未知', '朋友']]
  return screen(`${header('这次看谁')}${people.map(([name, birth, relation], i) => { const y = 96 + i * 100; return `${box(16, y, W - 32, 88, '#fdfdfd', { line: i ? '#ecebe8' : CINNABAR })}<circle cx="56" cy="${y + 44}" r="22" fill="#f0e8e0"/>${brushText(56, y + 53, 25, name[0], { color: CINNABAR })}${text(92, y + 38, name, { size: 17, weight: 500 })}${text(92, y + 62, birth, { size: 13, color: '#878482' })}${text(W - 34, y + 38, relation, { size: 13, color: '#8c6524', anchor: 'end' })}` }).join('')}
    ${box(16, 500, W - 32, 60, 'none', { line: '#d6bfa3' })}${text(W / 2, 536, '＋ 添加一个人', { color: CINNABAR, anchor: 'middle' })}${box(16, 620, W - 32, 50, CINNABAR, { r: 25 })}${text(W / 2, 651, '就看这位', { size: 16, color: '#fff', anchor: 'middle' })}`)
}

export function castScreen() {
  // Strips the outer svg tags so that the coin can be nested twice at its own place and size. The
  // second `replace` removes the first closing tag it finds, so the coin must not contain an inner
  // svg.
  const coin = yangCoin().svg.replace(/^<svg[^>]*>/, '').replace('</svg>', '')
  // The lines of the hexagram grow upwards: i = 0 lies at y 560, then 538 and 516. A 1 is a whole
  // line of 100, a 0 two halves of 44 with a gap of 12. Three are shown, as the text below says.
  return picture(W, H, `<rect width="${W}" height="${H}" fill="#241e1a"/>${sun(188, 300, 90, { color: '#d9a95c', opacity: 0.18 })}${trigramRing(188, 300, 138, '#d9a95c', 5)}
    <svg x="92" y="240" width="104" height="104" viewBox="0 0 240 240">${coin}</svg><svg x="190" y="262" width="104" height="104" viewBox="0 0 240 240">${coin}</svg>
    ${brushText(188, 100, 44, '打 卦', { color: '#f0d9ad' })}${serifText(188, 134, 14, '心里想着这件事，摇一摇', { color: '#c9b694', spacing: 3 })}
    ${[1, 0, 1].map((yang, i) => `<path d="${yang ? `M138 ${560 - i * 22}h100` : `M138 ${560 - i * 22}h44m12 0h44`}" stroke="#f0d9ad" stroke-width="8"/>`).join('')}${serifText(188, 612, 15, '已得三爻，还需三爻', { color: '#c9b694', spacing: 2 })}${seal(318, 636, 34, '塔维')}`, { scale: 0.5, density: 2 })
}

export function serviceCode() {
  const { data, size } = encode('https://tavik.example/service', { ecc: 'M', border: 2 })
  // A dark cell becomes a unit square in one path: x 3, y 5 gives "M3 5h1v1h-1z". The scale of 200
  // / size then fills the picture; 25 cells would be enlarged 8 times.
  const cells = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')))
  return picture(200, 200, `<rect width="200" height="200" fill="#fff"/><path transform="scale(${200 / size})" d="${cells.join('')}" fill="${INK}" shape-rendering="crispEdges"/>`)
}

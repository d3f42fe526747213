import { encode } from 'uqr'
import { brushText, CINNABAR, INK, picture, seal, serifText, wash } from './ink.mjs'
import { sun } from './nature.mjs'
import { master } from './people.mjs'
import { trigramRing, yangCoin } from './objects.mjs'

const [W, H] = [375, 700]
const text = (x, y, words, { size = 15, color = INK, anchor = 'start', weight = 400 } = {}) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="Noto Sans CJK SC" font-weight="${weight}" text-anchor="${anchor}" fill="${color}">${words}</text>`
const box = (x, y, w, h, fill, { r = 14, line = 'none' } = {}) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" stroke="${line}"/>`

const face = (x, y, r, id) =>
  `<clipPath id="${id}"><circle cx="${x}" cy="${y}" r="${r}"/></clipPath><g clip-path="url(#${id})"><rect x="${x - r}" y="${y - r}" width="${2 * r}" height="${2 * r}" fill="#ece9e2"/>${master(x, y + r * 1.08, r * 0.34)}</g>`
const header = title => `${text(26, 53, '‹', { size: 28 })}${text(W / 2, 50, title, { size: 17, anchor: 'middle', weight: 500 })}<path d="M0 72h${W}" stroke="#e4e4e2"/>`

function theirs(y, lines) {
  const width = Math.max(...lines.map(line => line.length)) * 15 + 28
  return face(34, y + 18, 17, `f${y}`) + box(60, y, width, lines.length * 24 + 18, '#ffffff', { line: '#ecebe8' }) + lines.map((line, i) => text(74, y + 27 + i * 24, line)).join('')
}
function mine(y, line) {
  const width = line.length * 15 + 28
  return box(W - 16 - width, y, width, 42, '#f4e8da', { line: '#e6d3bb' }) + text(W - 2 - width, y + 27, line)
}
const composer = (y, hint = '想和老师聊些什么？') => box(14, y, W - 28, 48, '#ffffff', { r: 24, line: '#dcdad6' }) + text(34, y + 30, hint, { color: '#a09e9d' }) + `<circle cx="${W - 40}" cy="${y + 24}" r="15" fill="${CINNABAR}"/><path d="M${W - 40} ${y + 31}v-14m-6 6l6-6l6 6" stroke="#fff" stroke-width="2.2" fill="none"/>`
const screen = content => picture(W, H, content, { background: '#f5f6f5', scale: 0.4, density: 2 })

export const chatScreen = () =>
  screen(`${header('岑老师')}${wash(300, 190, 60, 50, '#e6c9b1', 0.5)}${theirs(94, ['今日丙火当令，心气足，', '宜把拖着的话说开。'])}${mine(178, '最近总在要不要换工作里打转')}
    ${theirs(242, ['先别急着选。你怕的是', '选错，还是怕没得选？', '把这两件事分开，再看卦。'])}${mine(352, '那就起一卦吧')}
    ${box(60, 412, 254, 150, '#fffdfa', { line: '#e6dacb' })}${text(78, 440, '风山渐', { size: 18, weight: 700 })}${text(78, 464, '徐徐而进，鸿渐于陆', { size: 13, color: '#878482' })}
    ${[1, 1, 0, 1, 0, 0].map((yang, i) => `<path d="${yang ? `M232 ${432 + i * 15}h58` : `M232 ${432 + i * 15}h25m8 0h25`}" stroke="${i === 2 ? CINNABAR : INK}" stroke-width="5"/>`).join('')}
    ${box(78, 516, 218, 32, CINNABAR, { r: 16 })}${text(187, 537, '查看完整报告', { size: 14, color: '#fff', anchor: 'middle' })}${composer(628)}`)

export const panelScreen = () => {
  const tools = [['生辰', '看命势'], ['解象', '问一卦'], ['合盘', '看缘分'], ['择时', '挑日子'], ['解名', '测名字'], ['观相', '看面手']]
  return screen(`${header('岑老师')}${theirs(94, ['想从哪里看起？'])}${box(0, 300, W, 420, '#fdfdfd', { r: 24, line: '#ecebe8' })}<rect x="168" y="310" width="40" height="4" rx="2" fill="#d5d5d4"/>${text(24, 350, '请老师看一看', { size: 17, weight: 500 })}
    ${tools.map(([name, hint], i) => { const [x, y] = [24 + (i % 3) * 112, 374 + Math.floor(i / 3) * 124]; return `${box(x, y, 102, 110, '#f7f3ec', { line: '#ece2d3' })}${brushText(x + 51, y + 52, 30, name, { color: i % 2 ? INK : CINNABAR })}${text(x + 51, y + 86, hint, { size: 13, color: '#878482', anchor: 'middle' })}` }).join('')}${composer(640)}`)
}

export const subjectScreen = () => {
  const people = [['我自己', '公历 1990年7月10日 12:00', '本人'], ['妈妈', '农历 1963年闰四月十二', '家人'], ['沈知微', '公历 1992年3月21日 8:35', '恋人'], ['周砚', '公历 1989年11月2日 时辰未知', '朋友']]
  return screen(`${header('这次看谁')}${people.map(([name, birth, relation], i) => { const y = 96 + i * 100; return `${box(16, y, W - 32, 88, '#fdfdfd', { line: i ? '#ecebe8' : CINNABAR })}<circle cx="56" cy="${y + 44}" r="22" fill="#f0e8e0"/>${brushText(56, y + 53, 25, name[0], { color: CINNABAR })}${text(92, y + 38, name, { size: 17, weight: 500 })}${text(92, y + 62, birth, { size: 13, color: '#878482' })}${text(W - 34, y + 38, relation, { size: 13, color: '#8c6524', anchor: 'end' })}` }).join('')}
    ${box(16, 500, W - 32, 60, 'none', { line: '#d6bfa3' })}${text(W / 2, 536, '＋ 添加一个人', { color: CINNABAR, anchor: 'middle' })}${box(16, 620, W - 32, 50, CINNABAR, { r: 25 })}${text(W / 2, 651, '就看这位', { size: 16, color: '#fff', anchor: 'middle' })}`)
}

export function castScreen() {
  const coin = yangCoin().svg.replace(/^<svg[^>]*>/, '').replace('</svg>', '')
  return picture(W, H, `<rect width="${W}" height="${H}" fill="#241e1a"/>${sun(188, 300, 90, { color: '#d9a95c', opacity: 0.18 })}${trigramRing(188, 300, 138, '#d9a95c', 5)}
    <svg x="92" y="240" width="104" height="104" viewBox="0 0 240 240">${coin}</svg><svg x="190" y="262" width="104" height="104" viewBox="0 0 240 240">${coin}</svg>
    ${brushText(188, 100, 44, '打 卦', { color: '#f0d9ad' })}${serifText(188, 134, 14, '心里想着这件事，摇一摇', { color: '#c9b694', spacing: 3 })}
    ${[1, 0, 1].map((yang, i) => `<path d="${yang ? `M138 ${560 - i * 22}h100` : `M138 ${560 - i * 22}h44m12 0h44`}" stroke="#f0d9ad" stroke-width="8"/>`).join('')}${serifText(188, 612, 15, '已得三爻，还需三爻', { color: '#c9b694', spacing: 2 })}${seal(318, 636, 34, '塔维')}`, { scale: 0.5, density: 2 })
}

export function serviceCode() {
  const { data, size } = encode('https://tavik.example/service', { ecc: 'M', border: 2 })
  const cells = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')))
  return picture(200, 200, `<rect width="200" height="200" fill="#fff"/><path transform="scale(${200 / size})" d="${cells.join('')}" fill="${INK}" shape-rendering="crispEdges"/>`)
}

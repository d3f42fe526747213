/*
 * Composes the emblems of the report kinds and the larger pictures that use them: report cards,
 * gift covers, a share cover and two introductory pictures. `SIGNS` holds a scalable drawing for
 * each kind and `LOOKS` its name, colours and scenery; both are read with the same key, so a new
 * kind needs an entry in each. `backdrop` lays the scenery, and the exported functions put sign,
 * lettering and frame over it before handing the SVG text to `picture`. Since SVG paints in order,
 * the sequence inside each string sets what covers what.
 */
import { brushText, CINNABAR, DAI, dot, GOLD, INK, picture, range, seal, serifText, stroke, wash } from './ink.mjs'
import { bamboo, birds, boat, cloud, moon, pine, plum, ripples, sun } from './nature.mjs'
import { trigramRing } from './objects.mjs'

/** The sign of each report kind, drawn around x, y; `s` is half its height. */
const SIGNS = {
  // Four pillars of 0.42 s stand 0.52 s apart, reaching 0.99 s to either side of x. The third, the
  // day's, is fully opaque and the others recede. The two strings give the upper and lower sign of
  // each column by index, so each needs four characters.
  bazi: (x, y, s, color) => [0, 1, 2, 3].map(i => `<g opacity="${i === 2 ? 1 : 0.62}"><rect x="${x + (i - 2) * s * 0.52 + s * 0.05}" y="${y - s * 0.8}" width="${s * 0.42}" height="${s * 1.6}" rx="${s * 0.06}" fill="none" stroke="${color}" stroke-width="${s * 0.04}"/>${brushText(x + (i - 1.5) * s * 0.52 + s * 0.005, y - s * 0.12, s * 0.44, '庚癸丙甲'[i], { color })}${brushText(x + (i - 1.5) * s * 0.52 + s * 0.005, y + s * 0.56, s * 0.44, '午未子午'[i], { color })}</g>`).join(''),
  // The lines are listed from the bottom up: the first lies at y + 0.75 s, the last at y - 0.75 s.
  // A broken line is two strokes of 0.68 s with a gap of 0.24 s, which together match the 1.6 s of
  // a whole one.
  liuyao: (x, y, s, color) => [1, 0, 1, 1, 0, 1].map((yang, i) => `<path d="${yang ? `M${x - s * 0.8} ${y + s * (0.75 - i * 0.3)}h${s * 1.6}` : `M${x - s * 0.8} ${y + s * (0.75 - i * 0.3)}h${s * 0.68}m${s * 0.24} 0h${s * 0.68}`}" stroke="${color}" stroke-width="${s * 0.14}"/>`).join(''),
  // The circles' centres are 0.68 s apart and their radii 0.62 s, so they overlap by 0.56 s, just
  // enough for the character. The faint fills add up there and make the shared part stronger.
  hepan: (x, y, s, color) => `<circle cx="${x - s * 0.34}" cy="${y}" r="${s * 0.62}" fill="${color}" fill-opacity=".14" stroke="${color}" stroke-width="${s * 0.05}"/><circle cx="${x + s * 0.34}" cy="${y}" r="${s * 0.62}" fill="${color}" fill-opacity=".14" stroke="${color}" stroke-width="${s * 0.05}"/>${brushText(x, y + s * 0.2, s * 0.54, '合', { color })}`,
  // A calendar leaf: the line at y - 0.2 s closes its header, and two short strokes cross the top
  // edge like binding rings.
  zeshi: (x, y, s, color) => `<path d="M${x - s * 0.72} ${y - s * 0.55}h${s * 1.44}v${s * 1.3}h${-s * 1.44}zM${x - s * 0.72} ${y - s * 0.2}h${s * 1.44}M${x - s * 0.36} ${y - s * 0.78}v${s * 0.36}M${x + s * 0.36} ${y - s * 0.78}v${s * 0.36}" fill="none" stroke="${color}" stroke-width="${s * 0.06}"/>${brushText(x, y + s * 0.54, s * 0.66, '吉', { color })}`,
  // The rods are 1.24 s wide against a sheet of 1 s, which makes the rectangle read as a scroll.
  ceming: (x, y, s, color) => `<path d="M${x - s * 0.5} ${y - s * 0.8}h${s}v${s * 1.6}h${-s}z" fill="none" stroke="${color}" stroke-width="${s * 0.05}"/><path d="M${x - s * 0.62} ${y - s * 0.8}h${s * 1.24}M${x - s * 0.62} ${y + s * 0.8}h${s * 1.24}" stroke="${color}" stroke-width="${s * 0.1}" stroke-linecap="round"/>${brushText(x, y + s * 0.26, s * 0.8, '名', { color })}`,
  // The lids are two curves that meet at the corners. A quadratic curve reaches half the height of
  // its control point, so they open 0.45 s from the middle and leave room for the iris of 0.3 s.
  guanxiang: (x, y, s, color) => `<path d="M${x - s * 0.86} ${y}q${s * 0.86} ${-s * 0.9} ${s * 1.72} 0q${-s * 0.86} ${s * 0.9} ${-s * 1.72} 0z" fill="none" stroke="${color}" stroke-width="${s * 0.07}"/><circle cx="${x}" cy="${y}" r="${s * 0.3}" fill="${color}" fill-opacity=".3" stroke="${color}" stroke-width="${s * 0.06}"/>${dot(x, y, s * 0.12, { fill: color })}`,
  multi: (x, y, s, color) => trigramRing(x, y, s * 0.95, color, s * 0.07) + brushText(x, y + s * 0.2, s * 0.56, '礼', { color }),
}

/**
 * Each scene takes the size of its canvas and places things in fractions of it, so one entry
 * serves both card and cover: the sun of `bazi` stands at 268.8, 63 on a card of 336 by 210 and at
 * 400, 120 on a cover of 500 by 400.
 */
const LOOKS = {
  bazi: { name: '生辰', ground: '#8f3f1c', far: '#5f2710', scene: (w, h) => sun(w * 0.8, h * 0.3, h * 0.13, { color: '#ed9a55' }) },
  liuyao: { name: '解象', ground: '#3f4a50', far: '#22292d', scene: (w, h) => moon(w * 0.8, h * 0.3, h * 0.12) },
  hepan: { name: '合盘', ground: '#9c5a43', far: '#6a3525', scene: (w, h) => plum([[w * 0.62, h * -0.05], [w * 0.76, h * 0.16], [w * 0.92, h * 0.2], [w * 1.05, h * 0.36]], h * 0.6, { flower: '#f6cdb0', seed: 3 }) },
  zeshi: { name: '择时', ground: '#5c6f55', far: '#34432f', scene: (w, h) => birds(w * 0.68, h * 0.28, h * 0.08, 4, { color: '#f6efe0' }) },
  ceming: { name: '解名', ground: '#8c6524', far: '#573c10', scene: (w, h) => bamboo(w * 0.88, h * 1.02, h, { color: '#f1dfae', opacity: 0.3, stalks: 2 }) },
  guanxiang: { name: '观相', ground: '#4f5f6a', far: '#2c373f', scene: (w, h) => moon(w * 0.8, h * 0.28, h * 0.1, { color: '#f5dfae' }) },
  multi: { name: '好礼', ground: '#a8520e', far: '#6f3206', scene: (w, h) => sun(w * 0.8, h * 0.3, h * 0.12, { color: '#f4c98b' }) },
}

/**
 * The filled rectangle must come first, or it would hide the scenery. `id` ties that fill to its
 * gradient, so two backdrops within one SVG would need different ones.
 */
const backdrop = (id, w, h, look) => `<defs><linearGradient id="${id}" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="${look.ground}"/><stop offset="1" stop-color="${look.far}"/></linearGradient></defs><rect width="${w}" height="${h}" fill="url(#${id})"/>
  ${look.scene(w, h)}${range({ width: w, top: h * 0.5, height: h * 0.22, depth: h * 0.24, seed: 17, color: '#f6efe0', strength: 0.2, peaks: 2.4 })}`

/** The face of a report card, as a wide card. */
export function reportCard(type) {
  const look = LOOKS[type]
  const [w, h] = [336, 210]
  // The name and the line below it are anchored at their end, so a longer name grows leftwards,
  // towards the sign, and not out of the frame. The frame keeps 9 from every edge: 9 + 318 = 336 -
  // 9.
  return picture(w, h, `${backdrop('g', w, h, look)}${SIGNS[type](78, 96, 46, '#f8e9cf')}
    ${brushText(304, 158, 40, look.name, { color: '#f8e9cf', anchor: 'end', spacing: 6 })}${serifText(306, 184, 13, '报告卡', { color: '#f8e9cf', opacity: 0.72, anchor: 'end', spacing: 5 })}
    <rect x="9" y="9" width="318" height="192" rx="8" fill="none" stroke="#f8e9cf" stroke-opacity=".35"/>`, { scale: 0.8 })
}

/** The picture of a gift in a WeChat message, 5 : 4. */
export function giftCover(type) {
  const look = LOOKS[type]
  const [w, h] = [500, 400]
  // The mixed gift has its own wording; other kinds build theirs from the name, so `bazi` reads
  // '生辰之礼'. The two faint bands cross at 60, 60 like a ribbon and are drawn over the backdrop.
  return picture(w, h, `${backdrop('g', w, h, look)}${SIGNS[type](250, 172, 84, '#f8e9cf')}${brushText(250, 326, 54, type === 'multi' ? '一份心意' : `${look.name}之礼`, { color: '#f8e9cf', spacing: 8 })}
    <path d="M0 60h500M60 0v400" stroke="#f8e9cf" stroke-opacity=".2" stroke-width="14"/>${seal(410, 318, 46, '塔维')}`)
}

/**
 * Built from far to near: moon, distant hills, cloud, closer hills, then a pale wash that softens
 * their foot before the boat and its ripples are set on it. Lettering and seal come last, so the
 * landscape cannot cover them.
 */
export const shareCover = () =>
  picture(500, 400, moon(392, 92, 36, { color: CINNABAR, glow: '#ed7f48' }) + range({ width: 500, top: 130, height: 90, depth: 90, seed: 23, color: DAI, strength: 0.5, peaks: 2.4 }) + cloud(150, 252, 300, { color: '#f5f1e9' }) +
    range({ width: 500, top: 220, height: 70, depth: 80, seed: 31, color: INK, strength: 0.7, peaks: 2 }) + wash(250, 350, 260, 30, '#f5f1e9', 0.9) + boat(350, 338, 62) + ripples(300, 352, 220, 3, { gap: 0.05 }) +
    brushText(48, 96, 66, '塔维明途', { anchor: 'start', spacing: 6 }) + serifText(50, 132, 20, '智慧之道', { anchor: 'start', spacing: 10, color: '#66625e' }) + seal(434, 336, 40, '明途'), { background: '#f5f1e9' })

/** Hangs in front of the visitor: wisdom within reach. */
export function introWisdom() {
  // A landscape on a hanging scroll. The inner SVG has the place and size of the paper, so it
  // clips the hills at the paper's edge, and its contents count from the paper's corner. The rods
  // follow because they must cover the upper and lower edges, at 98 and 264; the pine and cloud
  // stand in front of it all.
  return picture(280, 354, `${wash(140, 170, 118, 130, '#eadfcd', 0.75)}${moon(206, 64, 24, { color: CINNABAR, glow: '#ed7f48' })}
    <g filter="url(#fine)"><rect x="46" y="98" width="188" height="166" fill="#fbf6ec" stroke="#d6bfa3"/></g>
    <svg x="46" y="98" width="188" height="166" viewBox="0 0 188 166">${range({ width: 188, top: 30, height: 44, depth: 40, seed: 11, color: DAI, strength: 0.55, peaks: 2.2 })}${range({ width: 188, top: 66, height: 34, depth: 46, seed: 31, color: INK, strength: 0.75, peaks: 1.8 })}${boat(118, 140, 34)}${ripples(104, 146, 100, 3, { gap: 0.05 })}</svg>
    <rect x="34" y="88" width="212" height="13" rx="6.5" fill="#7d4a24"/><rect x="34" y="261" width="212" height="13" rx="6.5" fill="#7d4a24"/>${[34, 240].map(x => `<rect x="${x - 5}" y="85" width="12" height="19" rx="4" fill="#a66f38"/><rect x="${x - 5}" y="258" width="12" height="19" rx="4" fill="#a66f38"/>`).join('')}
    ${brushText(74, 150, 25, '道')}${seal(196, 232, 20, '明')}${pine(40, 344, 120, { seed: 3, lean: 0.9, opacity: 0.8 })}${stroke([[16, 342], [120, 336], [264, 342]], 9, { opacity: 0.18 })}${cloud(206, 322, 150, { opacity: 0.95 })}`, { density: 2 })
}

/** The questions of the heart, each with its own way of asking. */
export function introQuestions() {
  // Each slip gives its kind, its centre, its turn in degrees and its colour; the kind must be a
  // key of both tables.
  const slips = [['liuyao', 66, 92, -9, CINNABAR], ['bazi', 200, 78, 7, INK], ['ceming', 138, 178, -3, '#8c6524'], ['hepan', 62, 268, 6, '#9c5a43'], ['zeshi', 216, 262, -6, '#5c6f55']]
  // The two threads are drawn first, so the slips lie on them. Their first, middle and last points
  // are slip centres: one joins `liuyao`, `ceming` and `zeshi`, the other `bazi`, `ceming` and
  // `hepan`. Moving a slip therefore means moving its point on the thread too. Each slip turns
  // around its own centre, taking its sign and name along.
  return picture(280, 354, `${wash(140, 178, 124, 140, '#e9e2d4', 0.85)}${stroke([[66, 92], [110, 130], [138, 178], [168, 222], [216, 262]], 3, { color: GOLD, opacity: 0.5 })}${stroke([[200, 78], [176, 126], [138, 178], [96, 220], [62, 268]], 3, { color: GOLD, opacity: 0.5 })}
    ${slips.map(([type, x, y, turn, color]) => `<g transform="rotate(${turn} ${x} ${y})"><rect x="${x - 44}" y="${y - 46}" width="88" height="92" rx="10" fill="#fdfaf4" stroke="#e0d0ba"/>${SIGNS[type](x, y - 8, 28, color)}${serifText(x, y + 37, 12, LOOKS[type].name, { color: '#66625e', spacing: 3 })}</g>`).join('')}${birds(96, 30, 13, 3)}`, { density: 2 })
}

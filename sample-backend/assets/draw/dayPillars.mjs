/*
 * Draws a small picture for each day in the cycle of sixty by laying one of ten subjects over one
 * of twelve grounds. Both tables hold functions, so a scene is built only when its day is asked
 * for. The helpers at the top return SVG text, which the scenes join into one string; what comes
 * later in that string is painted over what came before. The cycle number picks from both tables
 * by remainder, so their order is part of the meaning and must not change.
 */
import { CINNABAR, DAI, dot, GOLD, INK, picture, randomFrom, range, shape, stroke, wash } from './ink.mjs'
import { moon, pine, plum, ripples, sun } from './nature.mjs'

/**
 * The scenes use fixed coordinates within this size, with 66 as the middle of the width; changing
 * it means moving what they draw.
 */
const [W, H] = [132, 107]
const GREEN = '#5c7d69'
const EARTH = '#a66f38'
/**
 * Turns off the stroke filter unless the caller names one, since `more` is spread last and can
 * override it.
 */
const line = (points, width, more) => stroke(points, width, { filter: '', ...more })
/**
 * The flame stands on y and rises by s, with a pale core half as high inside the coloured body. At
 * s = 10 the tip is 10 above y and the core's tip 5 above it, while both dip slightly below y so
 * that the flame sits in its ground.
 */
const flame = (x, y, s, color = CINNABAR) =>
  shape([[x, y - s], [x + s * 0.34, y - s * 0.4], [x + s * 0.3, y], [x, y + s * 0.1], [x - s * 0.3, y], [x - s * 0.32, y - s * 0.38]], { fill: color, opacity: 0.8, filter: 'fine' }) +
  shape([[x, y - s * 0.5], [x + s * 0.14, y - s * 0.16], [x, y + s * 0.05], [x - s * 0.14, y - s * 0.16]], { fill: '#f4c98b', filter: '' })

/**
 * Draws a tuft of blades standing on y, spread around x. The same seed gives the same tuft, so
 * redrawing a picture does not change it.
 */
const grass = (x, y, s, seed, color = GREEN, count = 9) => {
  const random = randomFrom(seed)
  // Each blade takes two random numbers, first for its lean and then for its height. Another call
  // in between would reshape the blades after it, in every picture with grass.
  return Array.from({ length: count }, (_, i) => {
    // Blades stand 0.3 s apart. With nine blades and s = 10 they run from x - 13.5 to x + 10.5, so
    // a tuft sits slightly left of x; more blades make it wider, not denser.
    const gx = x + (i - count / 2) * s * 0.3
    // The tip leans at most 0.35 s to either side.
    const lean = (random() - 0.5) * s * 0.7
    // The middle point takes only 0.3 of the lean at half of s, so the blade bends mostly near its
    // tip. Its height falls between 0.7 and 1.2 s.
    return line([[gx, y], [gx + lean * 0.3, y - s * 0.5], [gx + lean, y - s * (0.7 + random() * 0.5)]], s * 0.1, { color, opacity: 0.75, press: 0.02 })
  }).join('')
}

/** What stands in the picture, by the day's stem. */
const STEMS = [
  () => pine(62, 82, 68, { seed: 14, lean: 0.4 }),
  () => plum([[30, 80], [52, 62], [74, 52], [98, 26]], 62, { seed: 8, count: 13 }) + grass(50, 82, 12, 4),
  () => sun(68, 36, 20) + [0.35, 0.9, 1.5, 2.1, 2.75].map(a => line([[68 + Math.cos(a) * 27, 36 + Math.sin(a) * 27], [68 + Math.cos(a) * 35, 36 + Math.sin(a) * 35]], 1.6, { color: CINNABAR, opacity: 0.5 })).join(''),
  () =>
    wash(66, 46, 30, 28, '#f0b06a', 0.5) +
    line([[66, 6], [66, 26]], 1.6) +
    shape([[54, 30], [66, 26], [78, 30], [82, 46], [77, 61], [66, 65], [55, 61], [50, 46]], { fill: '#d98345', opacity: 0.85, filter: 'fine' }) +
    [58, 66, 74].map(x => line([[x, 29], [x + (x - 66) * 0.4, 46], [x, 62]], 0.9, { opacity: 0.35 })).join('') +
    line([[57, 28], [75, 28]], 3.4, { press: 0.01, lift: 0.01 }) +
    line([[58, 64], [74, 64]], 3.4, { press: 0.01, lift: 0.01 }) +
    line([[66, 66], [67, 80]], 1.8, { color: CINNABAR }),
  () => range({ width: W, top: 10, height: 40, depth: 34, seed: 45, color: INK, strength: 0.8, peaks: 1.3 }),
  () => [0, 1, 2, 3].map(i => shape([[6, 52 + i * 9], [50, 44 + i * 9.5], [126, 50 + i * 9], [126, 58 + i * 9], [60, 54 + i * 9.5], [6, 60 + i * 9]], { fill: i % 2 ? GREEN : EARTH, opacity: 0.4, filter: 'fine' })).join('') + [26, 58, 92].map((x, i) => grass(x, 54 + i * 6, 9, i + 2, GREEN, 6)).join(''),
  () =>
    `<g transform="rotate(38 66 46)">${shape([[66, 2], [70, 12], [70, 60], [62, 60], [62, 12]], { fill: '#8f9a9c', filter: '', steps: 3 })}${line([[66, 8], [66, 58]], 1, { color: '#f5f6f5' })}
    ${line([[54, 62], [66, 60], [78, 62]], 5, { color: GOLD, press: 0.05, lift: 0.05 })}${line([[66, 62], [66, 80]], 4.4, { color: INK, press: 0.01, lift: 0.01 })}${dot(66, 82, 3.4, { fill: GOLD })}</g>`,
  () => [[50, 40, 11], [72, 32, 14], [84, 54, 9], [62, 58, 8]].map(([x, y, r]) => dot(x, y, r, { fill: '#d9d3c2', filter: 'fine' }) + dot(x, y, r, { fill: GOLD, opacity: 0.22 }) + dot(x - r * 0.32, y - r * 0.32, r * 0.3, { fill: '#fffdfa' })).join('') + line([[34, 28], [60, 22], [96, 40], [94, 66]], 1, { color: GOLD, opacity: 0.7 }),
  () =>
    range({ width: W, top: 12, height: 24, depth: 26, seed: 9, color: DAI, strength: 0.5, peaks: 2.2 }) +
    shape([[88, 42], [64, 49], [86, 59], [44, 68], [22, 84], [92, 84], [74, 71], [108, 60], [74, 50]], { fill: '#5f8290', opacity: 0.6, filter: 'fine' }) +
    [[[72, 48], [92, 59], [62, 68]], [[58, 69], [46, 76], [40, 83]], [[68, 70], [72, 77], [70, 84]]].map(points => line(points, 1.4, { color: '#f5f6f5', opacity: 0.85 })).join(''),
  () => shape([[28, 30], [44, 18], [64, 14], [88, 17], [104, 30], [86, 37], [46, 37]], { fill: DAI, opacity: 0.38, filter: 'rough' }) + [34, 46, 58, 70, 82, 94, 40, 64, 88].map((x, i) => line([[x, 42 + (i % 3) * 11], [x - 3, 52 + (i % 3) * 11]], 1.5, { color: '#466675', opacity: 0.7 })).join(''),
]

/** The ground it stands on, by the day's branch. */
const BRANCHES = [
  () => wash(66, 92, 52, 8, '#466675', 0.4) + ripples(66, 86, 96, 4, { gap: 0.055, color: '#466675' }),
  () => shape([[4, 92], [40, 82], [94, 84], [130, 92], [110, 102], [24, 102]], { fill: '#8a7a66', opacity: 0.5 }) + [[30, 92, 44, 97], [62, 86, 70, 99], [92, 88, 86, 98]].map(([a, b, c, d]) => line([[a, b], [(a + c) / 2 + 3, (b + d) / 2], [c, d]], 1.2, { opacity: 0.7 })).join('') + wash(66, 84, 44, 3, '#ffffff', 0.9),
  () => shape([[2, 98], [34, 84], [98, 83], [130, 96], [130, 104], [2, 104]], { fill: GREEN, opacity: 0.45 }) + [14, 30, 104, 120].map((x, i) => pine(x, 96, 24 + (i % 2) * 7, { seed: i + 20, opacity: 0.75 })).join(''),
  () => grass(66, 98, 10, 31, GREEN, 36) + [[18, 90], [34, 86], [52, 92], [80, 88], [98, 92], [114, 87]].map(([x, y]) => dot(x, y, 3.2, { fill: CINNABAR, opacity: 0.65 }) + dot(x, y, 1.1, { fill: '#f5dfae' })).join(''),
  () => wash(66, 94, 56, 7, '#7d9a94', 0.45) + ripples(62, 90, 84, 3, { gap: 0.06 }) + grass(16, 100, 22, 6, '#6d7c58', 7) + grass(118, 101, 18, 7, '#6d7c58', 6),
  () => shape([[40, 88], [92, 88], [84, 102], [48, 102]], { fill: '#5a4a3f', opacity: 0.85, filter: 'fine', steps: 4 }) + [50, 60, 72, 82].map((x, i) => flame(x, 89, 9 + (i % 2) * 5)).join(''),
  () => wash(66, 94, 50, 9, '#ed7f48', 0.4) + [16, 30, 45, 60, 75, 90, 104, 118].map((x, i) => flame(x, 100, 12 + ((i * 5) % 9))).join(''),
  () => shape([[2, 96], [36, 84], [70, 90], [104, 83], [130, 94], [130, 104], [2, 104]], { fill: '#c9a46c', opacity: 0.6 }) + grass(32, 90, 10, 9, '#a08148', 5) + grass(96, 91, 11, 10, '#a08148', 6),
  () => shape([[6, 102], [18, 84], [46, 90], [70, 80], [98, 88], [120, 84], [128, 102]], { fill: '#75706a', opacity: 0.7, steps: 4 }) + line([[20, 96], [44, 94], [62, 88], [86, 94], [116, 90]], 2.2, { color: GOLD }) + line([[50, 101], [72, 95], [96, 100]], 1.5, { color: GOLD }),
  () => shape([[2, 98], [40, 88], [90, 87], [130, 97], [130, 104], [2, 104]], { fill: '#aeb6b6', opacity: 0.5 }) + grass(66, 98, 9, 12, '#8c969c', 30) + Array.from({ length: 34 }, (_, i) => dot(6 + ((i * 37) % 120), 86 + ((i * 13) % 15), 1.1, { fill: '#ffffff' })).join(''),
  () => shape([[14, 102], [26, 84], [66, 76], [106, 84], [118, 102]], { fill: '#9a7a58', opacity: 0.75 }) + shape([[56, 102], [57, 91], [66, 86], [75, 91], [76, 102]], { fill: '#3f2f25', filter: '' }) + wash(66, 97, 8, 6, '#ed7f48', 0.95),
  () => wash(66, 94, 66, 9, '#5f8290', 0.42) + [0, 1, 2].map(i => ripples(24 + i * 42, 86 + (i % 2) * 5, 50, 3, { gap: 0.1, color: '#466675' })).join('') + moon(112, 16, 6),
]

/** Number 0 to 59 in the cycle of sixty. */
export function dayPillar(index) {
  // Neighbouring stems share an element and so a tint: stems 6 and 7 both give place 3, '#e2dfcf'.
  const tint = ['#cfdccf', '#f0d8c2', '#e6d9c4', '#e2dfcf', '#cbd9dd'][Math.floor((index % 10) / 2)]
  // The index must be a whole number from 0 up, as a negative remainder finds no scene to call.
  // Number 59 takes stem 9, the cloud with rain, and branch 11, the water under a moon.
  const stem = STEMS[index % 10]()
  // The order is the depth of the picture: the tint lies at the back, the ground over it, and the
  // stem's subject in front, so that a tree or a blade covers the ground it stands on.
  return picture(W, H, wash(66, 54, 50, 38, tint, 0.75) + BRANCHES[index % 12]() + stem, { scale: 0.45, density: 2 })
}

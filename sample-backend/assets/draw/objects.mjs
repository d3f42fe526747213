/*
 * Draws the things of the ritual, coins, a tortoise shell, a censer and charms, each as a finished
 * `picture` with its own size. The exception is the ring of trigrams, a fragment that the censer
 * places on its belly. Metal and jade surfaces are radial gradients, defined under a fixed id in
 * the same picture that refers to them. The shell is computed: flat plates are laid out on a unit
 * disc, projected onto a dome, shaded by position and painted from back to front. Nothing here is
 * random, so the drawings are the same on every call.
 */
import { brushText, CINNABAR, dot, picture, stroke, wash } from './ink.mjs'

/**
 * The gradient's centre lies left of and above the middle, so the first stop is the highlight and
 * the last the shaded edge. Fills find it by `id`, which must be unique within a picture.
 */
const metal = (id, stops) =>
  `<defs><radialGradient id="${id}" cx=".36" cy=".3" r=".85">${stops.map(([at, color]) => `<stop offset="${at}" stop-color="${color}"/>`).join('')}</radialGradient></defs>`

function coin(signs, stops, mark) {
  const letters = signs.map(([x, y, sign]) => brushText(x, y, 54, sign, { color: mark, opacity: 0.95 }))
  // The coin and its square are one path, and the even-odd rule leaves the square open, so
  // whatever lies behind shows through. The arc stops 0.1 short of its start because an arc
  // between identical points isn't drawn.
  return picture(
    240,
    240,
    `${metal('brass', stops)}
    <path fill-rule="evenodd" fill="url(#brass)" d="M120 8a112 112 0 1 0 .1 0zM92 92h56v56h-56z"/>
    <circle cx="120" cy="120" r="104" fill="none" stroke="#fff3d6" stroke-opacity=".5" stroke-width="3"/>
    <circle cx="120" cy="120" r="97" fill="none" stroke="${mark}" stroke-opacity=".55" stroke-width="4"/>
    <rect x="86" y="86" width="68" height="68" fill="none" stroke="${mark}" stroke-opacity=".6" stroke-width="5"/>${letters.join('')}`,
    { scale: 0.5 },
  )
}

/** The written face, bright. */
export const yangCoin = () =>
  coin([[120, 74, '明'], [120, 206, '途'], [188, 140, '通'], [52, 140, '宝']], [[0, '#f7dfa4'], [0.5, '#d9a95c'], [1, '#8f6127']], '#5d3a12')

/** The plain back: a moon, a star and waves, darkened by age. */
export function yinCoin() {
  // An empty list of signs leaves the face blank but keeps the rims.
  const back = coin([], [[0, '#c9ad7c'], [0.5, '#95753f'], [1, '#57401f']], '#35260f')
  const marks =
    '<path d="M104 40a22 22 0 1 0 30 24a17 17 0 0 1-30-24z" fill="#35260f" opacity=".75"/>' +
    dot(120, 190, 9, { fill: '#35260f', opacity: 0.75 }) +
    [-1, 1].map(side => [0, 1, 2].map(i => stroke([[120 + side * 52, 104 + i * 16], [120 + side * 66, 98 + i * 16], [120 + side * 82, 104 + i * 16]], 5, { color: '#35260f', opacity: 0.7, filter: '' })).join('')).join('')
  // Puts the marks just before the closing tag, so they lie on top of the metal. The spread keeps
  // the width, height and density of the coin.
  return { ...back, svg: back.svg.replace('</svg>', `${marks}</svg>`) }
}

/** A point on the shell's dome, seen from in front and above. */
function onShell(x, y) {
  // `x` and `y` lie on a unit disc, with positive y towards the viewer. The centre lands at 92, 20
  // and the front rim at 92, 116. Outside the disc the root would be of a negative number, so the
  // height is held at 0.
  const height = Math.sqrt(Math.max(0, 1 - x * x - y * y))
  return [92 + x * 84, 82 + y * 34 - height * 62, height]
}

/** One plate of the shell: its rings of growth lie inside each other, the oldest in the middle and highest. */
function plate(corners) {
  // The average of the corners, still on the flat disc. Both the light and the shrinking of the
  // rings start from it.
  const middle = [0, 1].map(axis => corners.reduce((sum, corner) => sum + corner[axis], 0) / corners.length)
  // Light falls from the left, from above.
  const light = Math.max(0, Math.min(1, 0.62 - middle[0] * 0.42 - middle[1] * 0.3 + (1 - middle[0] ** 2 - middle[1] ** 2) * 0.18))
  // Mixes the dark and the light end of a colour channel. A plate centred on the disc has light
  // 0.8, so `tone(74, 226)` gives 196.
  const tone = (from, to) => Math.round(from + (to - from) * light)
  // Shrinks the plate towards its middle before projecting it, so that the rings bend with the
  // dome instead of being scaled copies on the screen. With the middle at 0.2 and size 0.5, a
  // corner at 0.4 moves to 0.3.
  const ring = size => {
    const points = corners.flatMap(([x, y], i) => {
      const [nx, ny] = corners[(i + 1) % corners.length]
      // Four points per edge let a straight edge curve over the dome. The end of the edge is left
      // out, as the next one begins with it.
      return [0, 0.25, 0.5, 0.75].map(t => onShell(...[x + (nx - x) * t, y + (ny - y) * t].map((at, axis) => middle[axis] + (at - middle[axis]) * size)))
    })
    return `M${points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}Z`
  }
  // From large to small, because the translucent fills add up and the innermost field has to come
  // out brightest.
  const rings = [0.76, 0.56, 0.36].map(size => `<path d="${ring(size)}" fill="#fff0c8" fill-opacity="${0.05 + light * 0.1}" stroke="#3a2208" stroke-opacity=".3" stroke-width=".7"/>`)
  return `<path d="${ring(0.97)}" fill="rgb(${tone(74, 226)} ${tone(44, 172)} ${tone(16, 96)})" stroke="#2a1706" stroke-width="1.5" stroke-linejoin="round"/>
    <path d="${ring(0.92)}" fill="none" stroke="#ffe9b4" stroke-opacity="${0.1 + light * 0.4}" stroke-width=".8"/>${rings.join('')}`
}

/** The tortoise shell of brass that the coins are shaken in. It casts its shadow where it is shown. */
export function shell() {
  const spine = [-0.78, -0.47, -0.16, 0.16, 0.47, 0.78]
  const middles = [-0.84, -0.315, 0, 0.315, 0.84]
  const rim = (angle, r) => [Math.cos(angle) * r, Math.sin(angle) * r]
  // Also works with `from` greater than `to`, which the border uses to walk back.
  const along = (from, to, r) => [0, 0.25, 0.5, 0.75, 1].map(t => rim(from + (to - from) * t, r))
  // Five six-cornered plates along the middle. Neighbours share the same x, so they meet without a
  // gap before `plate` shrinks them.
  const back = spine.slice(1).map((right, i) => {
    const left = spine[i]
    const middle = (left + right) / 2
    return [[left, -0.15], [middle, -0.27], [right, -0.15], [right, 0.15], [middle, 0.27], [left, 0.15]]
  })
  const angles = [0.16, 0.72, 1.28, 1.86, 2.42, 2.98]
  const sides = [-1, 1].flatMap(side =>
    angles.slice(1).map((to, i) => {
      // Runs from right to left because the cosine falls as the angle grows. Each plate follows
      // its outer arc, then returns over `inner[i + 1]` and `inner[i]`; swapping the two would
      // twist the outline. Multiplying y by -1 mirrors the plate to the far side.
      const inner = [0.78, 0.47, 0.16, -0.16, -0.47, -0.78]
      return [...along(angles[i], to, 0.855), [inner[i + 1], 0.2], [inner[i], 0.2]].map(([x, y]) => [x, y * side])
    }),
  )
  // Twenty-two plates around the rim: out along radius 0.995 and back along 0.86, both within the
  // unit disc.
  const border = Array.from({ length: 22 }, (_, i) => [i, i + 1].map(at => (at / 22) * 2 * Math.PI)).map(([from, to]) => [...along(from, to, 0.995), ...along(to, from, 0.86)])
  const depth = corners => corners.reduce((sum, [, y]) => sum + y, 0) / corners.length
  // A smaller mean y is further from the viewer, so far plates are painted first and near ones
  // cover them.
  const plates = [...border, ...sides, ...back].sort((a, b) => depth(a) - depth(b))
  return picture(
    184,
    115,
    `${metal('belly', [[0, '#a9793a'], [0.5, '#5f3d17'], [1, '#221305']])}
    <path d="M9 80Q20 110 92 111Q164 110 175 80Z" fill="url(#belly)" stroke="#1d1004" stroke-width="1.4"/>
    ${plates.map(plate).join('')}
    <ellipse cx="60" cy="36" rx="30" ry="8" fill="#fff3cf" opacity=".42" transform="rotate(-27 60 36)" filter="url(#haze)"/>
    <ellipse cx="56" cy="37" rx="13" ry="2.6" fill="#fffaf0" opacity=".5" transform="rotate(-30 56 37)" filter="url(#haze)"/>`,
    { scale: 0.4, density: 3 },
  )
}

/**
 * Each number holds three lines as bits: 1 is a whole line, 0 a broken one, and the lowest bit is
 * the outermost line. 7 is all whole, 0 all broken, and 3 has only the innermost broken.
 */
const TRIGRAMS = [7, 3, 5, 1, 0, 4, 2, 6]

/** Eight trigrams in a ring. */
export function trigramRing(x, y, r, color, width) {
  // The first trigram stands at the top and the others follow clockwise, 45 degrees apart. Rows
  // grow inwards from radius `r`.
  return TRIGRAMS.map((lines, i) => {
    const bars = [0, 1, 2].map(row => {
      const by = y - r + row * width * 1.9
      const half = r * 0.21
      const whole = (lines >> row) & 1
      // A broken line keeps 0.78 of each half, which leaves an opening of 0.44 halves around the
      // centre.
      const gap = whole ? `M${x - half} ${by}h${half * 2}` : `M${x - half} ${by}h${half * 0.78}M${x + half * 0.22} ${by}h${half * 0.78}`
      return `<path d="${gap}" stroke="${color}" stroke-width="${width}"/>`
    })
    return `<g transform="rotate(${i * 45} ${x} ${y})">${bars.join('')}</g>`
  }).join('')
}

/** Stands in the upper part of its picture: a title follows close below. */
export const censer = () =>
  picture(
    176,
    176,
    `${metal('bronze', [[0, '#d8b173'], [0.5, '#8f6534'], [1, '#3f2912']])}<g transform="translate(19 0) scale(.78)">
    ${stroke([[88, 70], [78, 52], [98, 34], [84, 6]], 9, { color: '#f2e4cf', opacity: 0.5, filter: 'haze' })}
    ${stroke([[90, 70], [102, 50], [86, 30], [98, 10]], 5, { color: '#f2e4cf', opacity: 0.45, filter: 'haze' })}
    ${[76, 88, 100].map(x => `<path d="M${x} 78v-26" stroke="#b8694a" stroke-width="2.4"/><circle cx="${x}" cy="51" r="2.6" fill="#ffb066"/>`).join('')}
    <path d="M40 86C22 80 20 104 34 106M136 86c18-6 20 18 6 20" fill="none" stroke="url(#bronze)" stroke-width="8" stroke-linecap="round"/>
    <path d="M52 140l-8 30h12l10-24zM124 140l8 30h-12l-10-24zM82 150h12l-2 20h-8z" fill="#4f3417"/>
    <path d="M34 80h108q2 62-54 72Q32 142 34 80z" fill="url(#bronze)" stroke="#2c1c0b" stroke-width="1.6"/>
    <rect x="28" y="72" width="120" height="13" rx="5" fill="#c69a5a" stroke="#2c1c0b" stroke-width="1.6"/>
    <g opacity=".95">${trigramRing(88, 115, 24, '#f6dfa9', 2.6)}</g>
    <circle cx="88" cy="115" r="7.5" fill="#f6dfa9"/><path d="M88 107.5a7.5 7.5 0 0 1 0 15a3.750 3.750 0 0 1 0-7.5a3.750 3.750 0 0 0 0-7.5z" fill="#3f2912"/></g>`,
    { scale: 0.4, density: 2 },
  )

/** A phone rocked to and fro; shown on the dark ritual screens. */
export const shakeIcon = () =>
  picture(
    83,
    83,
    `<g fill="none" stroke="#f6e7cb" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"><g transform="rotate(-14 41 42)"><rect x="28" y="17" width="27" height="50" rx="6"/><path d="M38 60h7"/></g>
    <path d="M15 34q-5 9 1 19M7 30q-8 14 1 28M68 30q6 9 1 19M76 26q8 14-1 28"/></g>`,
    { density: 2 },
  )

/**
 * Centred for the pictures of 184 by 184, and placed first in them so that it stays behind the
 * object.
 */
const ground = color => wash(92, 100, 78, 70, color, 0.8)

/**
 * Paper, signs and flourish share one rotated group, so they tilt together.
 */
export const talisman = () =>
  picture(184, 184, `${ground('#f0d9c3')}<g transform="rotate(-5 92 92)"><rect x="58" y="20" width="68" height="144" rx="4" fill="#e9b45f"/><rect x="63" y="25" width="58" height="134" rx="2" fill="none" stroke="#a8520e" stroke-width="1.6"/>
    ${brushText(92, 68, 40, '平', { color: '#a33a12' })}${brushText(92, 108, 40, '安', { color: '#a33a12' })}${stroke([[76, 120], [108, 126], [78, 136], [106, 148]], 5, { color: '#a33a12', filter: 'fine' })}</g>`, { background: '#f6efe5', scale: 0.6 })

export const pendant = () =>
  picture(184, 184, `${ground('#dfe3d4')}<path d="M92 8q-16 20 0 36q16-16 0-36z" fill="none" stroke="#a8520e" stroke-width="3"/>${dot(92, 47, 6, { fill: CINNABAR })}
    ${metal('jade', [[0, '#eef3e4'], [0.6, '#b9cbb0'], [1, '#7f9a80']])}<path d="M60 56q32-14 64 0l6 74q-38 26-76 0z" fill="url(#jade)" stroke="#6d8a70" stroke-width="1.6"/>
    <path d="M68 64q24-10 48 0l5 60q-29 19-58 0z" fill="none" stroke="#5c7d69" stroke-opacity=".6" stroke-width="1.6"/>${brushText(92, 114, 50, '安', { color: '#4e6b57' })}${stroke([[92, 143], [88, 160], [94, 178]], 6, { color: CINNABAR, filter: 'fine' })}`, { background: '#f1f2ec', scale: 0.6 })

export function bracelet() {
  const beads = Array.from({ length: 18 }, (_, i) => {
    // 1.57 is a quarter turn and y grows downwards, so bead 0 hangs at the bottom, at about 92,
    // 140. Its radius of 13 ends at 153, where the tassel starts. It is painted first, so its
    // neighbours cover its edges slightly.
    const a = (i / 18) * Math.PI * 2 + 1.57
    const [x, y] = [92 + Math.cos(a) * 56, 90 + Math.sin(a) * 50]
    const isMain = i === 0
    return `<circle cx="${x}" cy="${y}" r="${isMain ? 13 : 9.6}" fill="url(#${isMain ? 'amber' : 'wood'})"/>`
  })
  return picture(184, 184, `${ground('#e6d9cb')}${metal('wood', [[0, '#c58d5a'], [0.6, '#7d4a24'], [1, '#41230d']])}${metal('amber', [[0, '#ffe2a8'], [0.6, '#dd8f2d'], [1, '#8f4a10']])}${beads.join('')}${stroke([[92, 153], [88, 164], [95, 178]], 6, { color: CINNABAR, filter: 'fine' })}`, { background: '#f4eee6', scale: 0.6 })
}

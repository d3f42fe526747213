/*
 * Paints people from the waist up, extends them to full length, and draws an open hand, all as SVG
 * text to be placed in a `picture`. A bust is built from its lower edge: it derives the centre of
 * the face from `bottom` and `r`, then joins robe, head, features and hair. Later parts cover
 * earlier ones, so the order of joining decides what lies in front. `standing` takes such a bust
 * as a function and sets it on a skirt. Nearly all measures are multiples of `r`, or of `s` for
 * the hand, which lets a figure scale as a whole.
 */
import { CINNABAR, dot, INK, shape, stroke } from './ink.mjs'

const SKIN = '#f2e1cf'
const CHEEK = '#e2ab86'
const PALE = '#fbf6ee'

/** Calm features with lowered eyes; `r` is the half width of the face. */
function features(x, y, r, { brow = INK, lips = '#b8694a' } = {}) {
  const line = (points, width, color = INK, opacity = 0.85) => stroke(points, width, { color, opacity, press: 0.3, filter: '' })
  // `side` mirrors brow, eyelid and cheek about `x`. The strokes run from the outer end inwards,
  // so the brush lifts towards the nose on both sides.
  return (
    [-1, 1]
      .map(
        side =>
          line([[x + side * r * 0.66, y - r * 0.24], [x + side * r * 0.42, y - r * 0.34], [x + side * r * 0.16, y - r * 0.26]], r * 0.07, brow) +
          line([[x + side * r * 0.6, y - r * 0.02], [x + side * r * 0.4, y + r * 0.06], [x + side * r * 0.2, y - r * 0.01]], r * 0.06) +
          dot(x + side * r * 0.52, y + r * 0.34, r * 0.2, { fill: CHEEK, opacity: 0.22 }),
      )
      .join('') +
    line([[x - r * 0.02, y + r * 0.08], [x + r * 0.06, y + r * 0.3], [x - r * 0.04, y + r * 0.34]], r * 0.045, '#8a5d40', 0.7) +
    line([[x - r * 0.2, y + r * 0.62], [x, y + r * 0.66], [x + r * 0.2, y + r * 0.6]], r * 0.07, lips)
  )
}

function robe(x, bottom, r, { color, lining = PALE, shoulder = 2.15, drop = 2.6 }) {
  // The collar starts at `top`, 2.6 `r` above `bottom` by default. The robe itself reaches 0.4 `r`
  // below `bottom`, so a figure cut off at that line shows no gap.
  const top = bottom - r * drop
  // The two bands of lining cross on the chest, and the one that starts on the left of the picture
  // is joined later and lies on top. A tiny `press` and `lift` keep them broad to the ends.
  return (
    shape([[x - r * shoulder * 1.06, bottom + r * 0.4], [x - r * shoulder, bottom - r * 0.9], [x - r * 1.3, bottom - r * 1.75], [x - r * 0.42, top + r * 0.28], [x + r * 0.42, top + r * 0.28], [x + r * 1.3, bottom - r * 1.75], [x + r * shoulder, bottom - r * 0.9], [x + r * shoulder * 1.06, bottom + r * 0.4]], { fill: color, opacity: 0.94, filter: 'fine' }) +
    stroke([[x + r * 0.46, top + r * 0.12], [x + r * 0.1, top + r * 0.95], [x - r * 0.75, bottom + r * 0.2]], r * 0.36, { color: lining, press: 0.01, lift: 0.1, filter: '' }) +
    stroke([[x - r * 0.46, top + r * 0.12], [x, top + r * 0.95], [x + r * 0.85, bottom + r * 0.2]], r * 0.36, { color: lining, press: 0.01, lift: 0.1, filter: '' }) +
    stroke([[x - r * 0.62, top + r * 0.34], [x - r * 0.12, top + r * 1.12], [x + r * 0.7, bottom + r * 0.2]], r * 0.07, { opacity: 0.6, filter: '' }) +
    [-1, 1].map(side => stroke([[x + side * r * 1.2, bottom - r * 1.3], [x + side * r * 1.42, bottom - r * 0.5], [x + side * r * 1.34, bottom + r * 0.2]], r * 0.08, { opacity: 0.35, filter: '' })).join('')
  )
}

/**
 * The neck comes first and begins at 0.8 `r` below the centre, above the chin at 1.06, so the face
 * hides its upper edge.
 */
const head = (x, y, r) =>
  `<path d="M${x - r * 0.3} ${y + r * 0.8}h${r * 0.6}v${r * 0.85}q${-r * 0.3} ${r * 0.35} ${-r * 0.6} 0z" fill="#e6cdb4"/>` +
  shape([[x - r * 0.86, y - r * 0.3], [x - r * 0.5, y - r * 1.02], [x + r * 0.5, y - r * 1.02], [x + r * 0.86, y - r * 0.3], [x + r * 0.74, y + r * 0.5], [x + r * 0.24, y + r * 1.06], [x - r * 0.24, y + r * 1.06], [x - r * 0.74, y + r * 0.5]], { fill: SKIN, filter: '' })

/** The master: topknot with a wooden pin, silver temples, a thin long beard. */
export function master(x, bottom, r, { color = '#3f4a50' } = {}) {
  // Centre of the face. It is 0.05 `r` higher above `bottom` than for `man` and `woman`.
  const y = bottom - r * 3.55
  // Four thin strands, every other one 0.22 `r` longer, so the tip of the beard looks uneven. They
  // are joined last, over its solid shape and the robe.
  const beard = [-0.16, -0.06, 0.05, 0.15].map((dx, i) =>
    stroke([[x + dx * r * 1.4, y + r * 0.84], [x + dx * r * 2.1, y + r * 1.5], [x + dx * r * 0.9, y + r * (2.15 + (i % 2) * 0.22)]], r * 0.2, { color: '#6d6a66', opacity: 0.82, lift: 0.8, filter: '' }),
  )
  const moustache = [-1, 1].map(side => stroke([[x + side * r * 0.05, y + r * 0.5], [x + side * r * 0.3, y + r * 0.55], [x + side * r * 0.46, y + r * 0.92]], r * 0.1, { color: '#6d6a66', opacity: 0.85, press: 0.05, filter: '' }))
  // The outline of the hair climbs over the crown and comes back along the hairline, which leaves
  // the face free. It has to follow `head`, or the skin would cover it. The topknot goes before
  // the pin, so the pin crosses in front of it.
  return (
    robe(x, bottom, r, { color }) +
    head(x, y, r) +
    features(x, y, r, { brow: '#55504b', lips: '#a8674d' }) +
    shape([[x - r * 0.94, y - r * 0.12], [x - r * 0.92, y - r * 0.85], [x - r * 0.4, y - r * 1.36], [x + r * 0.4, y - r * 1.36], [x + r * 0.92, y - r * 0.85], [x + r * 0.94, y - r * 0.12], [x + r * 0.78, y - r * 0.5], [x + r * 0.36, y - r * 0.8], [x, y - r * 0.74], [x - r * 0.36, y - r * 0.8], [x - r * 0.78, y - r * 0.5]], { fill: '#3a342f', filter: 'fine', steps: 6 }) +
    [-1, 1].map(side => stroke([[x + side * r * 0.88, y - r * 0.55], [x + side * r * 0.92, y - r * 0.2], [x + side * r * 0.82, y + r * 0.22]], r * 0.12, { color: '#8d8984', filter: '' })).join('') +
    dot(x, y - r * 1.58, r * 0.36, { fill: '#3a342f', filter: 'fine' }) +
    stroke([[x - r * 0.66, y - r * 1.5], [x + r * 0.72, y - r * 1.64]], r * 0.1, { color: '#9a6a3c', press: 0.02, lift: 0.05, filter: '' }) +
    shape([[x - r * 0.34, y + r * 0.86], [x, y + r * 0.8], [x + r * 0.34, y + r * 0.86], [x + r * 0.2, y + r * 1.7], [x + r * 0.02, y + r * 2.2], [x - r * 0.18, y + r * 1.7]], { fill: '#8d8984', opacity: 0.9, filter: 'fine' }) +
    moustache.join('') +
    beard.join('')
  )
}

export function man(x, bottom, r, { color = '#5d7078' } = {}) {
  // With `r` 20 and `bottom` 200 the face is centred at 130, and the chin lies at about 151.
  const y = bottom - r * 3.5
  return (
    robe(x, bottom, r, { color }) +
    head(x, y, r) +
    features(x, y, r) +
    shape([[x - r * 0.93, y - r * 0.05], [x - r * 0.98, y - r * 0.8], [x - r * 0.5, y - r * 1.38], [x + r * 0.45, y - r * 1.42], [x + r * 0.98, y - r * 0.85], [x + r * 0.93, y - r * 0.05], [x + r * 0.74, y - r * 0.55], [x + r * 0.1, y - r * 0.72], [x - r * 0.5, y - r * 0.66], [x - r * 0.78, y - r * 0.42]], { filter: 'fine', steps: 6 }) +
    dot(x + r * 0.02, y - r * 1.55, r * 0.3, { filter: 'fine' }) +
    stroke([[x - r * 0.32, y - r * 1.4], [x + r * 0.36, y - r * 1.42]], r * 0.12, { color: CINNABAR, press: 0.02, lift: 0.05, filter: '' })
  )
}

export function woman(x, bottom, r, { color = '#c98a63' } = {}) {
  const y = bottom - r * 3.5
  // One long lock beside the face, mirrored by `side`. Both are joined after the robe and before
  // the head, so they fall over the shoulders but stay behind the cheeks.
  const fall = side =>
    shape([[x + side * r * 0.7, y - r * 0.7], [x + side * r * 1.04, y - r * 0.1], [x + side * r * 1.02, y + r * 1], [x + side * r * 1.16, y + r * 2], [x + side * r * 0.76, y + r * 2.3], [x + side * r * 0.66, y + r * 1.1], [x + side * r * 0.78, y + r * 0.3]], { fill: '#38312c', filter: 'fine', steps: 6 })
  // The narrower `shoulder` of 1.95 slims the robe. The blossom comes last, on top of the hair:
  // five petals about a fifth of a turn apart, then the pale centre.
  return (
    robe(x, bottom, r, { color, shoulder: 1.95 }) +
    fall(-1) +
    fall(1) +
    head(x, y, r) +
    features(x, y, r, { lips: '#b4492c' }) +
    shape([[x - r * 0.94, y + r * 0.1], [x - r * 1, y - r * 0.75], [x - r * 0.5, y - r * 1.36], [x + r * 0.5, y - r * 1.36], [x + r * 1, y - r * 0.75], [x + r * 0.94, y + r * 0.1], [x + r * 0.7, y - r * 0.46], [x, y - r * 0.92], [x - r * 0.7, y - r * 0.46]], { fill: '#38312c', filter: 'fine', steps: 6 }) +
    dot(x - r * 0.34, y - r * 1.5, r * 0.34, { fill: '#38312c', filter: 'fine' }) +
    dot(x + r * 0.34, y - r * 1.5, r * 0.34, { fill: '#38312c', filter: 'fine' }) +
    [0, 1.257, 2.513, 3.77, 5.027].map(a => dot(x + r * 0.72 + Math.cos(a) * r * 0.13, y - r * 1.06 + Math.sin(a) * r * 0.13, r * 0.12, { fill: CINNABAR, opacity: 0.85 })).join('') +
    dot(x + r * 0.72, y - r * 1.06, r * 0.07, { fill: '#f5dfae' })
  )
}

/** Below the bust, a long robe to the ground with hanging sleeves. */
export function standing(bust, x, bottom, r, { color, sash = CINNABAR }) {
  // The waist lies 6 `r` above the ground. As the bust is placed 0.9 `r` below the waist, the face
  // of `man` or `woman` is centred 8.6 `r` above `bottom`; allow for about 10.5 `r` in all.
  const waist = bottom - r * 6
  // Skirt and folds come first, then the bust over their upper edge, then the sleeves over its
  // sides, and the sash last to hide the join. Pass a `color`: without one the bust uses its own
  // default, while skirt and sleeves turn to ink.
  return (
    shape([[x - r * 1.05, waist], [x - r * 1.5, bottom - r * 2.6], [x - r * 1.95, bottom - r * 0.12], [x, bottom + r * 0.1], [x + r * 1.95, bottom - r * 0.12], [x + r * 1.5, bottom - r * 2.6], [x + r * 1.05, waist]], { fill: color, opacity: 0.9, filter: 'fine' }) +
    [-0.9, -0.35, 0.25, 0.85].map(d => stroke([[x + d * r * 0.7, waist + r * 0.8], [x + d * r * 1.1, bottom - r * 2], [x + d * r * 1.5, bottom - r * 0.3]], r * 0.1, { opacity: 0.28, filter: '' })).join('') +
    bust(x, waist + r * 0.9, r, { color }) +
    [-1, 1].map(side => shape([[x + side * r * 1.3, waist - r * 0.6], [x + side * r * 1.95, waist - r * 0.3], [x + side * r * 2.3, waist + r * 1], [x + side * r * 2.05, waist + r * 2.7], [x + side * r * 0.9, waist + r * 2.1], [x + side * r * 0.5, waist + r * 1], [x + side * r * 0.85, waist]], { fill: color, filter: 'fine' }) + stroke([[x + side * r * 2.02, waist + r * 2.62], [x + side * r * 1.3, waist + r * 2.34], [x + side * r * 0.86, waist + r * 2.04]], r * 0.22, { color: '#fbf6ee', press: 0.05, lift: 0.1, filter: '' })).join('') +
    stroke([[x - r * 0.72, waist + r * 0.55], [x, waist + r * 0.72], [x + r * 0.72, waist + r * 0.55]], r * 0.4, { color: sash, press: 0.02, lift: 0.05, filter: '' }) +
    stroke([[x + r * 0.1, waist + r * 0.8], [x + r * 0.22, waist + r * 2.4], [x + r * 0.04, waist + r * 3.5]], r * 0.22, { color: sash, opacity: 0.9, filter: '' })
  )
}

/** An open left hand, palm towards the viewer, with its four main lines. */
export function palm(x, y, s) {
  const skin = '#efd3b8'
  // Each finger is the x and y of its root, its length and its turn in degrees about that root,
  // with lengths as shares of `s`. The rectangle goes 0.25 `s` below the root: with `s` 100 the
  // second finger is 103 tall, and its lowest 25 lie beyond the root.
  const fingers = [[-0.42, -0.5, 0.62, -9], [-0.15, -0.62, 0.78, -3], [0.13, -0.6, 0.72, 3], [0.38, -0.46, 0.54, 10]]
  // Points are shares of `s` from the centre of the palm, and are scaled only when the strokes are
  // made.
  const lines = [
    [[0.46, -0.2], [0.1, -0.16], [-0.3, -0.34]],
    [[-0.48, -0.08], [-0.1, 0.08], [0.36, 0.22]],
    [[-0.46, -0.08], [-0.16, 0.2], [-0.18, 0.68]],
    [[0.02, 0.66], [-0.02, 0.2], [-0.08, -0.34]],
  ]
  // The palm is joined after fingers and thumb and has the same colour, so it covers their
  // outlined roots and the hand looks like one piece. The lines must follow it to remain visible.
  return (
    fingers.map(([fx, fy, length, turn]) => `<rect x="${x + (fx - 0.115) * s}" y="${y + (fy - length) * s}" width="${s * 0.23}" height="${(length + 0.25) * s}" rx="${s * 0.115}" fill="${skin}" stroke="#c99d7c" stroke-width="2" transform="rotate(${turn} ${x + fx * s} ${y + fy * s})"/>`).join('') +
    `<rect x="${x - s * 0.65}" y="${y - s * 0.42}" width="${s * 0.25}" height="${s * 0.8}" rx="${s * 0.125}" fill="${skin}" stroke="#c99d7c" stroke-width="2" transform="rotate(-38 ${x - s * 0.5} ${y + s * 0.2})"/>` +
    shape([[x - s * 0.54, y - s * 0.5], [x, y - s * 0.64], [x + s * 0.5, y - s * 0.46], [x + s * 0.54, y + s * 0.2], [x + s * 0.34, y + s * 0.84], [x - s * 0.34, y + s * 0.84], [x - s * 0.54, y + s * 0.2]], { fill: skin, filter: '' }) +
    lines.map(line => stroke(line.map(([lx, ly]) => [x + lx * s, y + ly * s]), s * 0.026, { color: '#a5674a', opacity: 0.75, filter: '' })).join('')
  )
}

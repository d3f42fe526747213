/*
 * Draws plants, sky, water and a boat as pieces of SVG text, to be placed inside a `picture`,
 * whose filters they refer to. Sizes and offsets are shares of the given size or width, so a motif
 * scales as a whole, and y grows downwards, so height is subtracted. The plants take their variety
 * from a seeded generator, while the other motifs are fixed by their arguments. Most plant parts
 * are painted unfiltered and then roughened together by one group. Later pieces cover earlier
 * ones, so the order in which strings are joined matters.
 */
import { CINNABAR, DAI, dot, INK, randomFrom, shape, stroke, wash } from './ink.mjs'

export function pine(x, y, size, { seed = 1, color = INK, opacity = 0.85, lean = 0.3 } = {}) {
  const random = randomFrom(seed)
  // `x`, `y` is the foot of the trunk, and `lean` bends it sideways without changing its height.
  const trunk = [
    [x, y],
    [x + size * 0.05 * lean, y - size * 0.3],
    [x + size * 0.28 * lean, y - size * 0.62],
    [x + size * 0.2 * lean, y - size],
  ]
  const clumps = Array.from({ length: 7 }, (_, i) => {
    // The clumps climb from 0.42 to 0.99 of the height, on alternating sides. Their reach shrinks
    // on the way, from about 0.36 to 0.21 of the size before the random factor, which gives the
    // tree its narrow top.
    const t = 0.42 + i * 0.095
    const side = i % 2 ? 1 : -1
    const reach = size * (0.46 - t * 0.25) * (0.75 + random() * 0.5)
    const cx = x + size * 0.22 * lean + side * reach
    const cy = y - size * t
    const needles = Array.from({ length: 26 }, () => {
      // Between half a turn and a full turn the sine isn't positive, so every needle points
      // upwards or level.
      const a = Math.PI * (1 + random())
      const r = size * (0.06 + random() * 0.07)
      const px = cx + (random() - 0.5) * size * 0.22
      return `M${px.toFixed(1)} ${cy.toFixed(1)}l${(Math.cos(a) * r).toFixed(1)} ${(Math.sin(a) * r * 0.8).toFixed(1)}`
    }).join('')
    return (
      stroke([[x + size * 0.2 * lean, cy + size * 0.08], [(x + cx) / 2, cy + size * 0.05], [cx, cy]], size * 0.025, { color, opacity, filter: '' }) +
      `<ellipse cx="${cx}" cy="${cy - size * 0.03}" rx="${size * 0.14}" ry="${size * 0.055}" fill="${color}" opacity="${opacity * 0.35}"/>` +
      `<path d="${needles}" stroke="${color}" stroke-width="${size * 0.008}" opacity="${opacity}" fill="none"/>`
    )
  })
  // With `press` 0.01 the trunk is at full width almost from the foot; with `lift` 0.9 it thins
  // from about 15 percent of its length onwards.
  return `<g filter="url(#fine)">${stroke(trunk, size * 0.075, { color, opacity, press: 0.01, lift: 0.9, filter: '' })}${clumps.join('')}</g>`
}

export function willow(x, y, size, { seed = 3, color = DAI, opacity = 0.7 } = {}) {
  const random = randomFrom(seed)
  const strands = Array.from({ length: 13 }, (_, i) => {
    // Thirteen strands spread evenly from -0.42 to 0.42 of the size. The sine raises their starts
    // from 0.86 at the edges to 1.02 in the middle, which rounds the crown.
    const sx = x + size * (-0.42 + i * 0.07)
    const sy = y - size * (0.86 + Math.sin((i / 12) * Math.PI) * 0.16)
    const fall = size * (0.35 + random() * 0.35)
    // `i - 6` is 0 for the middle strand, which hangs straight; the others drift outwards, further
    // the nearer they are to the edge.
    return stroke([[sx, sy], [sx + size * 0.03 * (i - 6) * 0.4, sy + fall * 0.5], [sx + size * 0.05 * (i - 6) * 0.3, sy + fall]], size * 0.014, { color, opacity, filter: '' })
  })
  // `color` tints the strands only; the trunk stays in the default ink.
  return `<g filter="url(#fine)">${stroke([[x, y], [x - size * 0.03, y - size * 0.4], [x + size * 0.04, y - size * 0.9]], size * 0.06, { opacity, press: 0.01, filter: '' })}${strands.join('')}</g>`
}

export function bamboo(x, y, size, { seed = 2, color = '#4e6b57', opacity = 0.75, stalks = 3 } = {}) {
  const random = randomFrom(seed)
  let marks = ''
  for (let s = 0; s < stalks; s++) {
    // Centres the group on `x`: three stalks stand at -0.17, 0 and 0.17 of the size.
    const sx = x + (s - (stalks - 1) / 2) * size * 0.17
    const lean = (random() - 0.5) * size * 0.12
    const height = size * (0.8 + random() * 0.25)
    for (let joint = 0; joint < 6; joint++) {
      const a = joint / 6
      // A section ends at 93 percent of its share, and the round caps reach over the rest.
      // Neighbouring sections overlap slightly, so translucent ink darkens at the joints.
      const b = (joint + 0.93) / 6
      marks += `<path d="M${sx + lean * a} ${y - height * a}L${sx + lean * b} ${y - height * b}" stroke="${color}" stroke-width="${size * 0.026}" stroke-linecap="round" opacity="${opacity * 0.8}"/>`
      // The two lowest sections stay bare.
      if (joint < 2) continue
      for (let leaf = 0; leaf < 4; leaf++) {
        // 0.5 radians points right and 2.64 is its mirror image on the left. Both have a positive
        // sine, so the leaves hang down, at most about level after the random turn.
        const angle = (leaf % 2 ? 0.5 : 2.64) + (random() - 0.5) * 1.1
        const length = size * (0.12 + random() * 0.09)
        const [lx, ly] = [sx + lean * b, y - height * b]
        marks += stroke([[lx, ly], [lx + Math.cos(angle) * length * 0.5, ly + Math.sin(angle) * length * 0.3], [lx + Math.cos(angle) * length, ly + Math.sin(angle) * length]], size * 0.034, { color, opacity: opacity * (0.6 + random() * 0.5), press: 0.4, filter: '' })
      }
    }
  }
  return `<g filter="url(#fine)">${marks}</g>`
}

/** A bare branch with plum blossoms. */
export function plum(points, size, { seed = 5, flower = CINNABAR, count = 12 } = {}) {
  const random = randomFrom(seed)
  const [first, last] = [points[0], points.at(-1)]
  // Only inner points carry twigs, alternately up and down, so a branch of two points has none.
  const twigs = points.slice(1, -1).map(([x, y], i) => {
    const side = i % 2 ? 1 : -1
    return stroke([[x, y], [x + size * 0.1, y + side * size * 0.12], [x + size * 0.26, y + side * size * 0.22]], size * 0.028, { filter: '' })
  })
  const blossoms = Array.from({ length: count }, () => {
    // Starting at 0.2 keeps blossoms off the thick end of the branch.
    const t = 0.2 + random() * 0.8
    // Finds the segment and the share `f` within it. With four points, t = 0.5 gives 1.5, so
    // halfway between points 1 and 2. The cap keeps `i + 1` inside the list.
    const i = Math.min(points.length - 2, Math.floor(t * (points.length - 1)))
    const f = t * (points.length - 1) - i
    const cx = points[i][0] + (points[i + 1][0] - points[i][0]) * f + (random() - 0.3) * size * 0.2
    const cy = points[i][1] + (points[i + 1][1] - points[i][1]) * f + (random() - 0.5) * size * 0.32
    const r = size * (0.022 + random() * 0.02)
    // Steps of 1.257 radians, about a fifth of a turn, set the petals around the centre. They are
    // translucent, so their overlaps look deeper.
    const petals = Array.from({ length: 5 }, (_, p) => dot(cx + Math.cos(p * 1.257) * r, cy + Math.sin(p * 1.257) * r, r * 0.85, { fill: flower, opacity: 0.55 }))
    return petals.join('') + dot(cx, cy, r * 0.35, { fill: '#7d3c08' })
  })
  const width = Math.hypot(last[0] - first[0], last[1] - first[1]) * 0.04 + size * 0.02
  return `<g filter="url(#fine)">${stroke(points, width, { press: 0.01, lift: 0.95, filter: '' })}${twigs.join('')}${blossoms.join('')}</g>`
}

export const moon = (x, y, r, { color = '#f3e2c4', glow = '#e6c9b1', opacity = 1 } = {}) =>
  wash(x, y, r * 1.5, r * 1.5, glow, 0.35 * opacity) + dot(x, y, r, { fill: color, opacity, filter: 'fine' })

export const sun = (x, y, r, { color = CINNABAR, opacity = 0.85 } = {}) =>
  wash(x, y, r * 1.7, r * 1.7, color, 0.22 * opacity) + dot(x, y, r, { fill: color, opacity, filter: 'fine' })

export function birds(x, y, size, count = 4, { color = INK, opacity = 0.6 } = {}) {
  return Array.from({ length: count }, (_, i) => {
    const [bx, by] = [x + i * size * 1.7, y + Math.sin(i * 2.1) * size * 0.8]
    // Each bird is a tenth smaller than the first, relative to the full size. `count` should stay
    // at 10 or less, as an eleventh would have size 0.
    const s = size * (1 - i * 0.1)
    return `<path d="M${bx - s * 0.6} ${by - s * 0.2}q${s * 0.35} ${-s * 0.2} ${s * 0.6} ${s * 0.2}q${s * 0.25} ${-s * 0.4} ${s * 0.6} ${-s * 0.2}" fill="none" stroke="${color}" stroke-width="${s * 0.12}" stroke-linecap="round" opacity="${opacity}"/>`
  }).join('')
}

export function boat(x, y, size, { color = INK, opacity = 0.85, man = true } = {}) {
  const hull = shape([[x - size * 0.5, y - size * 0.04], [x, y + size * 0.06], [x + size * 0.5, y - size * 0.06], [x + size * 0.3, y + size * 0.12], [x - size * 0.32, y + size * 0.12]], { fill: color, opacity, filter: 'fine' })
  // The figure is joined after the hull, so he stands in front of its upper edge.
  const figure = man
    ? shape([[x - size * 0.08, y + size * 0.02], [x - size * 0.06, y - size * 0.14], [x + size * 0.02, y - size * 0.19], [x + size * 0.09, y - size * 0.1], [x + size * 0.1, y + size * 0.02]], { fill: DAI, opacity, filter: '' }) +
      dot(x + size * 0.02, y - size * 0.24, size * 0.045, { fill: color, opacity }) +
      `<path d="M${x + size * 0.09} ${y - size * 0.12}L${x + size * 0.42} ${y - size * 0.4}" stroke="${color}" stroke-width="${size * 0.012}" opacity="${opacity}"/>`
    : ''
  return hull + figure
}

export function ripples(x, y, width, count = 4, { color = DAI, opacity = 0.45, gap = 0.1 } = {}) {
  return Array.from({ length: count }, (_, i) => {
    // Lines shorten by 17 percent of the width each, so `count` can go up to 6; a seventh would
    // have a negative width.
    const w = width * (1 - i * 0.17)
    const cy = y + i * width * gap
    const shift = (i % 2 ? 0.08 : -0.06) * width
    return stroke([[x - w / 2 + shift, cy], [x - w / 6 + shift, cy - width * 0.012], [x + w / 5 + shift, cy + width * 0.012], [x + w / 2 + shift, cy]], width * 0.014, { color, opacity: opacity * (1 - i * 0.12), filter: '' })
  }).join('')
}

export function cloud(x, y, width, { color = '#ffffff', opacity = 0.85 } = {}) {
  const h = width * 0.13
  // The opacity sits on the group, not on the ellipses, so the cloud is equally dense where they
  // overlap.
  return `<g opacity="${opacity}" filter="url(#haze)">${[[-0.34, 0.2, 0.2, 0.7], [-0.08, -0.15, 0.26, 1], [0.2, 0.1, 0.24, 0.8], [0, 0.45, 0.5, 0.55]]
    .map(([cx, cy, rx, ry]) => `<ellipse cx="${x + cx * width}" cy="${y + cy * h}" rx="${rx * width}" ry="${ry * h}" fill="${color}"/>`)
    .join('')}</g>`
}

/** A small set of ink-painting tools that answer SVG text. Every picture is made of these. */
export const INK = '#2f2924'
export const SOFT = '#66625e'
export const DAI = '#55636b'
export const CINNABAR = '#c26011'
export const GOLD = '#ba8a52'
export const PAPER = '#f5f6f5'
export const PARCHMENT = '#efe7da'

/**
 * The same seed gives the same series of numbers, from 0 up to but not including 1, so a drawing
 * comes out alike each time. Every generator keeps its own `state` and each call moves it on one
 * step, so adding, dropping or reordering a `random()` call in a drawing changes the numbers all
 * later calls get.
 */
export function randomFrom(seed) {
  let state = seed * 2654435761 + 12345
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let t = Math.imul(state ^ (state >>> 15), 1 | state)
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t
    // `>>> 0` turns the signed result into 0 to 4294967295. Dividing by one more than that never
    // gives 1, so `Math.floor(random() * n)` stays a valid index.
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296
  }
}

const round = value => Math.round(value * 10) / 10
/**
 * Leaves the path open; callers add the `Z` that closes it.
 */
const toPath = points => `M${points.map(([x, y]) => `${round(x)} ${round(y)}`).join('L')}`

/** Points on a smooth curve through the given ones. */
export function smooth(points, steps = 12) {
  // Clamps the index, so the first and last points stand in for the neighbours they lack.
  const at = index => points[Math.min(points.length - 1, Math.max(0, index))]
  const curve = []
  for (let i = 0; i < points.length - 1; i++) {
    const [p0, p1, p2, p3] = [at(i - 1), at(i), at(i + 1), at(i + 2)]
    // `t` stops short of 1 because that point is the start of the next segment; the very last
    // point is added after the loops. Three points at 12 steps give 2 * 12 + 1 = 25.
    for (let step = 0; step < steps; step++) {
      const t = step / steps
      const axis = k =>
        0.5 *
        (2 * p1[k] +
          (p2[k] - p0[k]) * t +
          (2 * p0[k] - 5 * p1[k] + 4 * p2[k] - p3[k]) * t * t +
          (3 * p1[k] - p0[k] - 3 * p2[k] + p3[k]) * t * t * t)
      curve.push([axis(0), axis(1)])
    }
  }
  return [...curve, at(points.length - 1)]
}

/** A stroke of the brush: pressed in the middle, lifted at both ends. */
export function stroke(points, width, { color = INK, opacity = 1, press = 0.25, lift = 0.5, filter = 'rough' } = {}) {
  // The centre line becomes a closed outline: each point is pushed out to both sides, at right
  // angles to the direction between its neighbours. Needs two points or more, since with one `i /
  // last` is 0 / 0.
  const curve = smooth(points)
  const last = curve.length - 1
  const left = []
  const right = []
  curve.forEach(([x, y], i) => {
    const [ax, ay] = curve[Math.max(0, i - 1)]
    const [bx, by] = curve[Math.min(last, i + 1)]
    // Where both neighbours coincide the length is 0; the 1 avoids dividing by it and the outline
    // has no width there.
    const length = Math.hypot(bx - ax, by - ay) || 1
    const t = i / last
    // Share of the full width. With the defaults it starts at 0.25, is full from about t = 0.19 to
    // 0.53 and ends at 0.06. A small `press` or `lift` keeps the full width almost to that end.
    const force = Math.min(1, t / press + 0.25) * Math.min(1, (1 - t) / lift + 0.06)
    const half = (width / 2) * force
    left.push([x - ((by - ay) / length) * half, y + ((bx - ax) / length) * half])
    // Added at the front, so this side runs backwards and the joined outline goes out along one
    // edge and home along the other without crossing over.
    right.unshift([x + ((by - ay) / length) * half, y - ((bx - ax) / length) * half])
  })
  return `<path d="${toPath([...left, ...right])}Z" fill="${color}" opacity="${opacity}"${use(filter)}/>`
}

/**
 * The name must be a filter that `picture` defines. Parts inside an already filtered group pass ''
 * so that they aren't distorted twice.
 */
const use = filter => (filter ? ` filter="url(#${filter})"` : '')

/**
 * The first point is repeated to close the curve, but `smooth` doesn't look across that seam, so a
 * slight corner can stay there.
 */
export const shape = (points, { fill = INK, opacity = 1, filter = 'rough', steps = 10 } = {}) =>
  `<path d="${toPath(smooth([...points, points[0]], steps))}Z" fill="${fill}" opacity="${opacity}"${use(filter)}/>`

export const dot = (x, y, r, { fill = INK, opacity = 1, filter = '' } = {}) =>
  `<circle cx="${round(x)}" cy="${round(y)}" r="${round(r)}" fill="${fill}" opacity="${opacity}"${use(filter)}/>`

/** A soft blot of thin ink or colour. */
export function wash(x, y, rx, ry, color, opacity = 0.3) {
  // The id comes from the colour, which must therefore start with `#`. Washes of one colour repeat
  // the same gradient under the same id, so it doesn't matter which one is used.
  const id = `wash${color.slice(1)}`
  return `<radialGradient id="${id}"><stop offset=".1" stop-color="${color}"/><stop offset=".6" stop-color="${color}" stop-opacity=".62"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>
    <ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx * 1.3)}" ry="${round(ry * 1.3)}" fill="url(#${id})" opacity="${opacity}"/>`
}

/** A mountain range whose foot is lost in mist. */
export function range({ width, top, height, depth, seed, color = INK, strength = 0.5, peaks = 3, id = `r${seed}`, from = 0 }) {
  const random = randomFrom(seed)
  // Each wave is lower and denser than the one before. The first has `peaks` humps across the
  // width, as the absolute sine repeats every half turn. For height 100 the sizes are 100, 57, 33,
  // 19 and 11.
  const waves = Array.from({ length: 5 }, (_, i) => ({
    size: height / 1.75 ** i,
    count: (peaks * 1.9 ** i) / width,
    phase: random() * 6.28,
  }))
  const line = []
  for (let x = from - 20; x <= from + width + 20; x += Math.max(2, width / 260)) {
    const lift = waves.reduce((sum, wave) => sum + wave.size * Math.abs(Math.sin(x * wave.count * 3.14 + wave.phase)) ** 1.35, 0)
    // Without lift the line lies at 1.45 heights below `top`; with all waves at their crest it
    // rises about 0.13 heights above it. A `depth` of at least 0.45 heights keeps the foot below
    // the lowest valley.
    line.push([x, top + height * 1.45 - lift * 0.72])
  }
  const bottom = top + height + depth
  const hatch = Array.from({ length: Math.round(width / 9) }, () => {
    // Hatching starts on the ridge itself, so it follows the slope whatever the seed.
    const [x, y] = line[Math.floor(random() * line.length)]
    const fall = (0.15 + random() * 0.4) * height
    const lean = (random() - 0.5) * fall * 0.7
    return stroke([[x, y + 2], [x + lean * 0.4, y + fall * 0.5], [x + lean, y + fall]], 1.2 + random() * height * 0.035, {
      color,
      opacity: strength * (0.12 + random() * 0.25),
      filter: '',
    })
  }).join('')
  return `<defs><linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="${color}" stop-opacity="${strength}"/>
    <stop offset=".45" stop-color="${color}" stop-opacity="${strength * 0.42}"/>
    <stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient></defs>
    <g filter="url(#rough)"><path d="${toPath([...line, [from + width + 20, bottom], [from - 20, bottom]])}Z" fill="url(#${id})"/>${hatch}</g>`
}

/** The seal in the corner; one character, two below each other, or four in two columns. */
export function seal(x, y, size, text, { color = CINNABAR, fill = true } = {}) {
  const cells = text.length > 2 ? 2 : 1
  const rows = Math.ceil(text.length / cells)
  const letter = (size * (rows > 1 ? 0.88 : 0.8)) / Math.max(cells, rows)
  const letters = [...text].map((sign, i) => {
    // Signs fill the right column first, from top to bottom, then the left. With four signs, 0 and
    // 1 get column 1, and 2 and 3 get column 0.
    const column = cells - 1 - Math.floor(i / rows)
    const cx = x + size / 2 + (column - (cells - 1) / 2) * letter
    const cy = y + size / 2 + ((i % rows) - (rows - 1) / 2) * letter
    return `<text x="${cx}" y="${cy + letter * 0.36}" font-size="${letter}" font-family="Noto Serif SC, Noto Serif CJK SC" font-weight="700" text-anchor="middle" fill="${fill ? '#fbf3ea' : color}">${sign}</text>`
  })
  return `<g filter="url(#rough)"><rect x="${x}" y="${y}" width="${size}" height="${size}" rx="${size * 0.1}" fill="${fill ? color : 'none'}" stroke="${color}" stroke-width="${size * 0.05}"/>${letters.join('')}</g>`
}

/** Written with the brush. */
export const brushText = (x, y, size, text, { color = INK, opacity = 1, anchor = 'middle', spacing = 0 } = {}) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="Ma Shan Zheng" text-anchor="${anchor}" letter-spacing="${spacing}" fill="${color}" opacity="${opacity}">${text}</text>`

export const serifText = (x, y, size, text, { color = INK, opacity = 1, anchor = 'middle', spacing = 0, weight = 400 } = {}) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="Noto Serif CJK SC" font-weight="${weight}" text-anchor="${anchor}" letter-spacing="${spacing}" fill="${color}" opacity="${opacity}">${text}</text>`

/** `scale` fits the roughness of the edges to the size of the picture. */
export function picture(width, height, content, { background = '', scale = 1, density = 1 } = {}) {
  const paper = background ? `<rect width="${width}" height="${height}" fill="${background}"/>` : ''
  // The ids `rough`, `fine` and `haze` that the other tools refer to exist only inside this svg. A
  // `scale` of 0.5 doubles the noise frequency to 0.1 and halves the shift to 2.5, which suits a
  // small picture.
  return {
    width,
    height,
    density,
    svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
      <defs>
        <filter id="rough" x="-15%" y="-15%" width="130%" height="130%"><feTurbulence type="fractalNoise" baseFrequency="${0.05 / scale}" numOctaves="3" seed="4"/><feDisplacementMap in="SourceGraphic" scale="${5 * scale}" xChannelSelector="R" yChannelSelector="G"/></filter>
        <filter id="fine" x="-15%" y="-15%" width="130%" height="130%"><feTurbulence type="fractalNoise" baseFrequency="${0.12 / scale}" numOctaves="2" seed="9"/><feDisplacementMap in="SourceGraphic" scale="${1.8 * scale}" xChannelSelector="R" yChannelSelector="G"/></filter>
        <filter id="haze" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="${2.5 * scale}"/></filter>
      </defs>${paper}${content}</svg>`,
  }
}

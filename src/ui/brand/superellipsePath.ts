interface Superellipse {
  /** Of both axes. */
  center: number
  radius: number
  exponent: number
  /** How many curves make the outline; each ends on it. */
  segments: number
}

/** The outline of a square whose sides bend into its corners, clockwise from the right. */
export function superellipsePath({ center, radius, exponent, segments }: Superellipse): string {
  const step = (2 * Math.PI) / segments

  /** The outline's point in a direction, and how far it travels there within a third of a segment. */
  function curveAt(index: number) {
    const [cos, sin] = [Math.cos(index * step), Math.sin(index * step)]
    const sum = Math.abs(cos) ** exponent + Math.abs(sin) ** exponent
    const slope = Math.abs(sin) ** (exponent - 2) * sin * cos - Math.abs(cos) ** (exponent - 2) * cos * sin
    const reach = radius * sum ** (-1 / exponent)
    const growth = (-reach * slope) / sum
    return {
      x: center + reach * cos,
      y: center + reach * sin,
      dx: ((growth * cos - reach * sin) * step) / 3,
      dy: ((growth * sin + reach * cos) * step) / 3,
    }
  }

  const curves = Array.from({ length: segments }, (_, index) => {
    const [from, to] = [curveAt(index), curveAt(index + 1)]
    return `C${pair(from.x + from.dx, from.y + from.dy)} ${pair(to.x - to.dx, to.y - to.dy)} ${pair(to.x, to.y)}`
  })
  return `M${pair(center + radius, center)}${curves.join('')}Z`
}

const pair = (x: number, y: number) => `${Number(x.toFixed(4))} ${Number(y.toFixed(4))}`

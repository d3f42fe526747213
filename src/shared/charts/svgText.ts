const ENTITIES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  "'": '&apos;',
  '"': '&quot;',
}

/** Text from outside, safe between the tags of a drawing. */
export const escapeSvgText = (text: string) => text.replace(/[&<>'"]/g, sign => ENTITIES[sign] ?? '')

/** A coordinate with one decimal. */
export const svgNumber = (value: number) => (Math.round(value * 10) / 10).toFixed(1)

/** The `points` of a polygon. */
export const svgPointList = (points: readonly (readonly [x: number, y: number])[]) =>
  points.map(([x, y]) => `${svgNumber(x)},${svgNumber(y)}`).join(' ')

/** Where a text stands on the poster, in the poster's pixels. */
export interface PosterLabelBox {
  cx: number
  baselineY: number
  fontSize: number
  color: string
  maxWidth: number
}

const LABEL = { baselineY: 1216, fontSize: 32, color: '#231103' }
export const POSTER_NAME_LABEL: PosterLabelBox = { ...LABEL, cx: 334.5, maxWidth: 205 }
export const POSTER_AGE_LABEL: PosterLabelBox = { ...LABEL, cx: 823, maxWidth: 200 }

export interface PosterLabels {
  name: string
  age: string | null
}

export const posterLabels = ({ name, age }: { name: string; age: number | null }): PosterLabels => ({
  name: fitLabel(name, POSTER_NAME_LABEL),
  age: age === null ? null : fitLabel(`${age}岁`, POSTER_AGE_LABEL),
})

function fitLabel(text: string, { fontSize, maxWidth }: PosterLabelBox): string {
  const characters = Array.from(text.trim())
  const fits = (label: string) => estimateTextWidth(label, fontSize) <= maxWidth
  if (fits(characters.join(''))) return characters.join('')
  while (characters.length > 0 && !fits(`${characters.join('')}…`)) characters.pop()
  return `${characters.join('')}…`
}

const LAST_NARROW_CODE_POINT = 0x2e7f
const NARROW_WIDTH = 0.52

/** An estimate, so that the same name is cut at the same place whatever font a phone has. */
function estimateTextWidth(text: string, fontSize: number): number {
  const widths = Array.from(text, character =>
    (character.codePointAt(0) ?? 0) > LAST_NARROW_CODE_POINT ? 1 : NARROW_WIDTH,
  )
  return fontSize * widths.reduce((sum, width) => sum + width, 0)
}

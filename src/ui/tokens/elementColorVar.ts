/**
 * Turns the name of an element, in Chinese or lowercase English, into a CSS variable reference,
 * with a soft ink for an empty or unknown name.
 */
export const ELEMENT_COLOR_VARS: Readonly<Record<string, string>> = {
  木: 'var(--wuxing-wood)',
  wood: 'var(--wuxing-wood)',
  火: 'var(--cinnabar)',
  fire: 'var(--cinnabar)',
  土: 'var(--wuxing-earth)',
  earth: 'var(--wuxing-earth)',
  金: 'var(--wuxing-metal)',
  metal: 'var(--wuxing-metal)',
  水: 'var(--dai)',
  water: 'var(--dai)',
}

const UNKNOWN_ELEMENT_COLOR = 'var(--ink-soft)'

export function elementColorVar(element?: string | null): string {
  if (!element) return UNKNOWN_ELEMENT_COLOR
  if (element.startsWith('var(')) return element
  // A plain lookup of 'constructor' would find the function that objects inherit instead of a
  // colour.
  return Object.hasOwn(ELEMENT_COLOR_VARS, element)
    ? (ELEMENT_COLOR_VARS[element] ?? UNKNOWN_ELEMENT_COLOR)
    : UNKNOWN_ELEMENT_COLOR
}

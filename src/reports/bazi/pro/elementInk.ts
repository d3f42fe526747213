import type { ElementKey } from '@/shared/charts/chartSymbols.ts'

/** The colour of a text about an element; one without an element keeps the colour around it. */
export const elementInk = (key: ElementKey | '') => (key ? `var(--wuxing-${key})` : undefined)

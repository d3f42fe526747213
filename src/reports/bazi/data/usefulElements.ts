import { type ElementKey, elementKeyInText } from '@/shared/charts/chartSymbols.ts'
import type { ElementNote } from './MingshuReportData.ts'

/** The element that a text like "壬水" is about; a text that names none stands for itself. */
export function elementCharOf(text: string): string {
  return /[金木水火土]/.exec(text)?.[0] ?? text.trim()
}

export interface UsefulElement {
  char: string
  key: ElementKey | ''
}

/** Each element once, the most useful first. */
export function usefulElements(notes: readonly ElementNote[]): UsefulElement[] {
  const byChar = new Map<string, UsefulElement>()
  for (const { element } of notes) {
    const char = elementCharOf(element)
    if (char && !byChar.has(char)) byChar.set(char, { char, key: elementKeyInText(element) })
  }
  return [...byChar.values()]
}

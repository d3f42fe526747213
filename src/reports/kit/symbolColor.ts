import { BRANCH_ELEMENT, STEM_ELEMENT } from '@/shared/charts/chartSymbols.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'

const PLAIN_INK = '#383229'

/** The colour of the element that a stem or a branch belongs to. */
export function symbolColor(character: string): string {
  const element = STEM_ELEMENT[character] ?? BRANCH_ELEMENT[character]
  return element ? wuxingHex[element] : PLAIN_INK
}

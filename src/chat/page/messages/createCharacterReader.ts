import { splitGraphemes } from '@/shared/graphemes.ts'

/** The place behind each character of a text, as people count characters. */
type CharacterEnds = readonly number[]

/** Reads a text that grows: what is added can change only its last character. */
export function createCharacterReader(): (text: string) => CharacterEnds {
  let lastText = ''
  let ends: CharacterEnds = []

  return text => {
    if (text === lastText) return ends
    const kept = text.startsWith(lastText) ? ends.slice(0, -1) : []
    let end = kept.at(-1) ?? 0
    const added = splitGraphemes(text.slice(end)).map(character => {
      end += character.length
      return end
    })
    lastText = text
    ends = [...kept, ...added]
    return ends
  }
}

import { useEffect, useRef, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { splitGraphemes } from '@/shared/graphemes.ts'
import { advanceReveal, TYPEWRITER_DEFAULTS } from './typewriterPace.ts'

/**
 * The part of a message that has been typed so far. While more may arrive, the newest character stays
 * hidden: it could still become another one. `onCaughtUp` is told once whenever everything else is shown.
 */
export function useTypewriter(
  text: string,
  streaming: boolean,
  pace = TYPEWRITER_DEFAULTS,
  onCaughtUp?: () => void,
): string {
  const [readCharacterEnds] = useState(createCharacterReader)
  // A message that is complete when it first appears is shown whole.
  const [initialText] = useState(streaming ? '' : text)
  const [typedCount, setTypedCount] = useState<number | null>(null)
  const caughtUpAt = useRef(-1)

  // Nobody counts the characters of messages that are never typed.
  const isStill = !streaming && typedCount === null && text === initialText
  const ends = isStill ? [] : readCharacterEnds(text)
  const typed = isStill ? 0 : (typedCount ?? splitGraphemes(initialText).length)
  const target = streaming ? Math.max(0, ends.length - 1) : ends.length

  useEffect(() => {
    if (typed > target) setTypedCount(target)
    if (typed >= target) return
    return clock.after(pace.tickMs, () => setTypedCount(advanceReveal(typed, target, pace)))
  }, [typed, target, pace])

  useEffect(() => {
    if (typed !== target) return
    if (!streaming) caughtUpAt.current = -1
    else if (target > 0 && caughtUpAt.current !== target) {
      caughtUpAt.current = target
      onCaughtUp?.()
    }
  }, [typed, target, streaming, onCaughtUp])

  if (!streaming && typed >= target) return text
  return text.slice(0, ends[Math.min(typed, target) - 1] ?? 0)
}

/** The place behind each character of a text, as people count characters. */
type CharacterEnds = readonly number[]

/** Reads a text that grows: what is added can change only its last character. */
function createCharacterReader(): (text: string) => CharacterEnds {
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

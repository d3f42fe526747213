import { type KeyboardEvent, useLayoutEffect, useReducer, useRef, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { truncateCodePoints } from '@/shared/graphemes.ts'
import { createTextareaSyncGuard } from './createTextareaSyncGuard.ts'
import { enterKeyAction } from './enterKeyAction.ts'

type TextElement = HTMLInputElement | HTMLTextAreaElement

interface FieldTextOptions {
  value: string
  /** In code points: the browser's own limit counts an emoji twice. */
  maxLength?: number
  onInput?: (text: string) => void
  onConfirm?: () => void
}

/**
 * Ties an input element to its value and its Enter key without getting in the way of Chinese input methods. React's
 * own controlled fields write into a running composition, which breaks it off.
 */
export function useFieldText<E extends TextElement>({
  value,
  maxLength,
  onInput,
  onConfirm,
}: FieldTextOptions) {
  const field = useRef<E>(null)
  const [guard] = useState(createTextareaSyncGuard)
  const ime = useRef({ active: false, endedAtMs: 0 })
  const [, compareAgain] = useReducer((count: number) => count + 1, 0)

  useLayoutEffect(() => {
    // A cleared text goes at once, or the input method brings it back with its next key.
    if (value === '' && guard.shouldResync(value, false)) ime.current.active = false
  }, [value, guard])

  useLayoutEffect(() => {
    const element = field.current
    if (!element || !guard.shouldResync(value, ime.current.active)) return
    guard.resync(value, () => showText(element, value))
  })

  return {
    ref: field,
    onInput() {
      const text = field.current?.value ?? ''
      if (!guard.noteUserInput(text)) return
      onInput?.(truncateCodePoints(text, maxLength))
      compareAgain()
    },
    onCompositionStart() {
      ime.current.active = true
    },
    onCompositionEnd() {
      ime.current = { active: false, endedAtMs: clock.now() }
      compareAgain()
    },
    onKeyDownCapture(event: KeyboardEvent) {
      const { active, endedAtMs } = ime.current
      const { key, shiftKey, keyCode, nativeEvent } = event
      const action = enterKeyAction(
        { key, shiftKey, keyCode, isComposing: nativeEvent.isComposing },
        { imeActive: active, msSinceImeEnd: clock.now() - endedAtMs },
      )
      if (action !== 'send') return
      event.preventDefault()
      event.stopPropagation()
      onConfirm?.()
    },
  }
}

function showText(element: TextElement, text: string) {
  const caret = element.selectionEnd ?? element.value.length
  const textAfterCaret = element.value.slice(caret)
  element.value = text
  if (document.activeElement !== element) return
  // A refused or added character moves the caret along; a cut end doesn't.
  const newCaret = text.endsWith(textAfterCaret) ? text.length - textAfterCaret.length : caret
  element.setSelectionRange(newCaret, newCaret)
}

/** An Enter this soon after a composition still belongs to the input method that ended it. */
export const IME_SETTLE_MS = 60

/** The key code of every key that an input method takes for itself. */
const IME_KEY_CODE = 229

interface EnterKey {
  key: string
  shiftKey?: boolean
  isComposing?: boolean
  keyCode?: number
}

interface ImeMoment {
  imeActive: boolean
  msSinceImeEnd: number
}

export function enterKeyAction(
  { key, shiftKey, isComposing, keyCode }: EnterKey,
  { imeActive, msSinceImeEnd }: ImeMoment,
): 'pass' | 'ime' | 'newline' | 'send' {
  if (key !== 'Enter') return 'pass'
  if (isComposing || keyCode === IME_KEY_CODE || imeActive || msSinceImeEnd < IME_SETTLE_MS) return 'ime'
  return shiftKey ? 'newline' : 'send'
}

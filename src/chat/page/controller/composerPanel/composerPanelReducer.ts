/**
 * Decides what is up below the composer's row: nothing, the keyboard or the tools. The reducer is
 * pure: it takes the state and one event, and answers the next state with a list of effects that
 * the caller has to run. The hard part is the change from tools to keyboard, which begins with a
 * finger on the text field. The tools stay while the finger is down, and give way when it lifts if
 * the keyboard has already answered, or else when a focus or a height report follows. Heights pass
 * through one normalizing function before they enter the state.
 */
const DEFAULT_KEYBOARD_HEIGHT = 336
const MAX_KEYBOARD_HEIGHT = 2000

/** What is up below the composer's row. Heights are in px. */
export interface ComposerPanelState {
  /** "keyboard": the text field has the focus. "panel": the tools are open. */
  mode: 'collapsed' | 'keyboard' | 'panel'
  /** As reported now; 0 when there is none. */
  liveKeyboardHeight: number
  /**
   * Outlives the keyboard, as collapsing leaves it alone. Between 1 and 2000: the last valid
   * report, else a stored height, else the default.
   */
  rememberedKeyboardHeight: number
  /**
   * Set by the first valid report and not taken back. From then on a stored height, which may load
   * late, can't replace the measured one.
   */
  measuredInSession: boolean
  /** A finger is on the text field while the tools are open. */
  keyboardOpenRequested: boolean
  /** The keyboard has answered that finger. */
  keyboardSignalledWhilePressed: boolean
  /** The finger has left before the keyboard answered: it still may, for a moment. */
  keyboardHandoffArmed: boolean
}

/**
 * Only "page-hidden" is treated differently: it leaves the keyboard without an order to hide.
 */
type CollapseReason =
  'message-tap' | 'message-gesture' | 'banned' | 'page-hidden' | 'ritual-fullscreen' | 'voice-mode'

export type ComposerPanelEvent =
  | { type: 'hydrate-remembered-height' | 'keyboard-height-change'; height: unknown }
  | { type: 'input-touch-start' | 'input-touch-end' | 'input-touch-cancel' | 'input-focus' | 'input-blur' }
  | { type: 'keyboard-confirm-timeout' | 'toggle-panel' | 'close-panel' }
  | { type: 'collapse'; reason: CollapseReason }

export type ComposerPanelEffect =
  | { type: 'arm-keyboard-confirm-timeout' }
  | { type: 'persist-keyboard-height'; height: number }
  | { type: 'hide-keyboard' }

const NO_HANDOFF = {
  keyboardOpenRequested: false,
  keyboardSignalledWhilePressed: false,
  keyboardHandoffArmed: false,
}
const COLLAPSED = { mode: 'collapsed', liveKeyboardHeight: 0, ...NO_HANDOFF } as const
/**
 * Leaves liveKeyboardHeight as it is, since the focus may come before the keyboard's height is
 * known.
 */
const TEXT_INPUT = { mode: 'keyboard', ...NO_HANDOFF } as const

export const composerPanelDefaults = (storedHeight?: unknown): ComposerPanelState => ({
  ...COLLAPSED,
  rememberedKeyboardHeight: normalizeKeyboardHeight(storedHeight) ?? DEFAULT_KEYBOARD_HEIGHT,
  measuredInSession: false,
})

/** Whole pixels, from a number or its text; null for what no keyboard measures. */
export function normalizeKeyboardHeight(value: unknown): number | null {
  // An empty text becomes 0 and an unreadable one NaN; both fail the range check below.
  const height = typeof value === 'string' ? Number(value) : value
  if (typeof height !== 'number' || !(height > 0 && height <= MAX_KEYBOARD_HEIGHT)) return null
  // Rounding can still give 0, as for 0.4, and that counts as no height. "301.6" gives 302.
  return Math.round(height) || null
}

/** An event that changes nothing answers the very same state. */
export function composerPanelReducer(
  state: ComposerPanelState,
  event: ComposerPanelEvent,
): { state: ComposerPanelState; effects: readonly ComposerPanelEffect[] } {
  const { mode, liveKeyboardHeight, keyboardOpenRequested, keyboardHandoffArmed } = state
  const isPanelOpen = mode === 'panel'
  // The mode alone doesn't tell: the tools may be open while a keyboard is still reported with its
  // height.
  const hasKeyboard = mode === 'keyboard' || liveKeyboardHeight > 0
  const unchanged = { state, effects: [] }
  const change = (changes: Partial<ComposerPanelState>, ...effects: ComposerPanelEffect[]) => ({
    state: { ...state, ...changes },
    effects,
  })

  switch (event.type) {
    case 'hydrate-remembered-height': {
      const height = normalizeKeyboardHeight(event.height)
      return height && !state.measuredInSession ? change({ rememberedKeyboardHeight: height }) : unchanged
    }

    case 'input-touch-start':
      return isPanelOpen
        ? change({ keyboardOpenRequested: true, keyboardSignalledWhilePressed: false })
        : unchanged
    case 'input-touch-end':
      // A blur or a cancel during the touch has withdrawn the request, so lifting the finger then
      // means nothing.
      if (!isPanelOpen || !keyboardOpenRequested) return unchanged
      return state.keyboardSignalledWhilePressed
        ? change(TEXT_INPUT)
        : change(
            { keyboardOpenRequested: false, keyboardHandoffArmed: true },
            { type: 'arm-keyboard-confirm-timeout' },
          )
    case 'input-touch-cancel':
      // A finger that scrolled the text didn't ask for the keyboard. The timeout may still fire
      // later, but finds nothing armed and changes nothing.
      return keyboardOpenRequested || keyboardHandoffArmed ? change(NO_HANDOFF) : unchanged
    case 'keyboard-confirm-timeout':
      return keyboardHandoffArmed ? change({ keyboardHandoffArmed: false }) : unchanged

    case 'input-focus':
      // With the finger still down the tools stay, so that the field doesn't move under it. Any
      // other focus switches to the keyboard at once, also long after the handoff has run out.
      return isPanelOpen && keyboardOpenRequested
        ? change({ keyboardSignalledWhilePressed: true })
        : change(TEXT_INPUT)
    case 'input-blur':
      if (mode === 'keyboard') return change(COLLAPSED)
      return keyboardOpenRequested ? change({ keyboardOpenRequested: false }) : unchanged

    case 'keyboard-height-change': {
      const height = normalizeKeyboardHeight(event.height)
      if (!height) return change({ mode: mode === 'keyboard' ? 'collapsed' : mode, liveKeyboardHeight: 0 })
      // The first report is saved even if it equals the default of 336, because nothing was
      // measured before. After that only a different height is saved.
      const isKnown = state.measuredInSession && state.rememberedKeyboardHeight === height
      // With the tools open, a height of 300 brings the keyboard mode only while the handoff is
      // armed. Without it the report may come from a keyboard on its way out, so the tools stay
      // and only the heights change.
      return change(
        {
          mode: mode === 'collapsed' || (isPanelOpen && keyboardHandoffArmed) ? 'keyboard' : mode,
          keyboardSignalledWhilePressed:
            state.keyboardSignalledWhilePressed || (isPanelOpen && keyboardOpenRequested),
          keyboardHandoffArmed: false,
          liveKeyboardHeight: height,
          rememberedKeyboardHeight: height,
          measuredInSession: true,
        },
        ...(isKnown ? [] : [{ type: 'persist-keyboard-height', height } as const]),
      )
    }

    case 'toggle-panel':
      if (isPanelOpen) return change(COLLAPSED)
      return change({ mode: 'panel', ...NO_HANDOFF }, ...(hasKeyboard ? [HIDE_KEYBOARD] : []))
    case 'close-panel':
      return isPanelOpen ? change(COLLAPSED) : unchanged
    case 'collapse': {
      const isUp = mode !== 'collapsed' || hasKeyboard || keyboardOpenRequested || keyboardHandoffArmed
      if (!isUp) return unchanged
      // A page that returns may find its keyboard again.
      return change(COLLAPSED, ...(hasKeyboard && event.reason !== 'page-hidden' ? [HIDE_KEYBOARD] : []))
    }
  }
}

/**
 * May stand below the reducer, which reads it only when it is called, after the module has loaded.
 */
const HIDE_KEYBOARD = { type: 'hide-keyboard' } as const

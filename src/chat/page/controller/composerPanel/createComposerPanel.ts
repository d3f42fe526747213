/*
 * Connects the pure panel reducer to a store, a timer, the storage and the keyboard. An event goes
 * through dispatch, which puts the new state into the store and then runs the effects; the
 * confirmation timer comes back as an event of its own. The list's touch handlers track one swipe
 * and turn it, or a tap, into a collapse. The store starts with the default height, so a stored
 * one has to arrive as a hydrate event.
 */
import type { TouchEvent } from 'react'
import { hideKeyboard } from '@/platform/hideKeyboard.ts'
import { createStore } from '@/state/createStore.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import {
  type ComposerPanelEffect,
  type ComposerPanelEvent,
  type ComposerPanelState,
  composerPanelDefaults,
  composerPanelReducer,
} from './composerPanelReducer.ts'
import { NO_SWIPE, startSwipeDismiss, trackSwipeDismiss } from './swipeDismiss.ts'

const KEYBOARD_HEIGHT_KEY = 'tavik.chat.keyboard-height'
const KEYBOARD_CONFIRM_TIMEOUT_MS = 500

export type ComposerPanel = ReturnType<typeof createComposerPanel>

/** What is up below the composer's row: one for each chat page, shared by its composer and its list. */
export function createComposerPanel({ clock, kvStore }: Pick<ChatControllerContext, 'clock' | 'kvStore'>) {
  const usePanel = createStore<ComposerPanelState>(() => composerPanelDefaults(), { name: 'composerPanel' })
  let cancelConfirmation = () => {}
  let swipe = NO_SWIPE

  function dispatch(event: ComposerPanelEvent) {
    const { state, effects } = composerPanelReducer(usePanel.getState(), event)
    // The reducer answers the same object when nothing changed, and then the store isn't touched.
    if (state !== usePanel.getState()) usePanel.setState(state)
    for (const effect of effects) run(effect)
  }

  function run(effect: ComposerPanelEffect) {
    switch (effect.type) {
      case 'arm-keyboard-confirm-timeout':
        // Only the latest lift counts. After lifts at 0 and 400 ms, the first timer would
        // otherwise end the second wait at 500 ms, after only 100.
        cancelConfirmation()
        cancelConfirmation = clock.after(KEYBOARD_CONFIRM_TIMEOUT_MS, () =>
          dispatch({ type: 'keyboard-confirm-timeout' }),
        )
        break
      case 'persist-keyboard-height':
        // Only a better first guess is lost.
        kvStore.set(KEYBOARD_HEIGHT_KEY, String(effect.height)).catch(() => {})
        break
      case 'hide-keyboard':
        hideKeyboard()
        break
    }
  }

  const isUp = () => usePanel.getState().mode !== 'collapsed'

  return {
    usePanel,
    dispatch,

    /** For the message list: a tap or a swipe there puts away what is up. */
    listHandlers: {
      onTouchStart(event: TouchEvent) {
        // A touch that begins with nothing up can't dismiss anything later, even if the tools open
        // while it moves.
        swipe = isUp() ? startSwipeDismiss(event) : NO_SWIPE
      },
      onTouchMove(event: TouchEvent) {
        const { gesture, shouldDismiss } = trackSwipeDismiss(swipe, event)
        swipe = gesture
        if (shouldDismiss) dispatch({ type: 'collapse', reason: 'message-gesture' })
      },
      onClick() {
        if (isUp()) dispatch({ type: 'collapse', reason: 'message-tap' })
      },
    },

    stop: () => cancelConfirmation(),
  }
}

/*
 * Plays sequences of events against a real composer panel with a fake clock and storage in memory,
 * and checks the mode, the heights and what was stored. The table covers the ways between text
 * field, keyboard and tools; its pauses of 499 and 500 ms mark both sides of the wait for the
 * keyboard. The other tests cover the remembered height, the swipe over the list, and events that
 * must leave the state object untouched.
 */
import type { TouchEvent } from 'react'
import { expect, test } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { memoryKv } from '@/state/memoryKv.ts'
import type { ComposerPanelEvent } from './composerPanelReducer.ts'
import { createComposerPanel } from './createComposerPanel.ts'

/**
 * The events that consist of their type alone, so that a step can be just the name. Those with a
 * height or a reason need an object.
 */
type PlainEvent = Exclude<ComposerPanelEvent, { height: unknown } | { reason: string }>['type']

/** Events by their names, a keyboard's height as { height }, and pauses in ms. */
type Step = PlainEvent | number | { height: unknown }

function startPanel() {
  const clock = fakeClock()
  const storage = memoryKv()
  const panel = createComposerPanel({ clock, kvStore: storage.kv })
  // Runs the steps in order and gives the state after the last one. With no steps it only reads
  // the state.
  function play(steps: readonly Step[]) {
    for (const step of steps) {
      if (typeof step === 'number') clock.advance(step)
      else if (typeof step === 'string') panel.dispatch({ type: step })
      else panel.dispatch({ type: 'keyboard-height-change', ...step })
    }
    return panel.usePanel.getState()
  }
  return { ...panel, play, storedHeight: () => storage.read('tavik.chat.keyboard-height') }
}

const OPEN = 'toggle-panel'
const DOWN = 'input-touch-start'
const UP = 'input-touch-end'
const FOCUS = 'input-focus'

test.each<{ name: string; steps: Step[]; mode: 'collapsed' | 'keyboard' | 'panel' }>([
  { name: 'the text field brings the keyboard', steps: [FOCUS], mode: 'keyboard' },
  { name: 'leaving the text field puts it away', steps: [FOCUS, 'input-blur'], mode: 'collapsed' },
  { name: 'the tools take the place of the keyboard', steps: [FOCUS, OPEN], mode: 'panel' },
  { name: 'and close again', steps: [FOCUS, OPEN, OPEN], mode: 'collapsed' },
  { name: 'writing leaves the keyboard alone', steps: [FOCUS, 'close-panel'], mode: 'keyboard' },
  { name: 'a finger on the field keeps the tools', steps: [OPEN, DOWN, FOCUS], mode: 'panel' },
  { name: 'until it is lifted', steps: [OPEN, DOWN, FOCUS, UP], mode: 'keyboard' },
  { name: 'a focus may follow the finger', steps: [OPEN, DOWN, UP, FOCUS], mode: 'keyboard' },
  { name: 'however late', steps: [OPEN, DOWN, UP, 600, FOCUS], mode: 'keyboard' },
  {
    name: 'a keyboard may follow the finger',
    steps: [OPEN, DOWN, UP, 499, { height: 300 }],
    mode: 'keyboard',
  },
  { name: 'but not after half a second', steps: [OPEN, DOWN, UP, 500, { height: 300 }], mode: 'panel' },
  {
    name: 'nor when the finger scrolled the text',
    steps: [OPEN, DOWN, UP, 'input-touch-cancel', { height: 300 }],
    mode: 'panel',
  },
])('$name', ({ steps, mode }) => {
  // Each case starts a panel of its own, so no timer or height carries over to the next.
  expect(startPanel().play(steps).mode).toBe(mode)
})

test('remembers the height of a real keyboard, on this device too', () => {
  const { play, storedHeight } = startPanel()
  // The text and null hold no number, 0.4 rounds to 0, and 2001 is one above the limit. The
  // default must survive them all.
  for (const height of ['', 0, 0.4, 2001, Number.NaN, null]) {
    expect(play([{ height }])).toMatchObject({ liveKeyboardHeight: 0, rememberedKeyboardHeight: 336 })
  }
  expect(storedHeight()).toBe(null)
  expect(play([{ height: '301.6' }])).toMatchObject({ mode: 'keyboard', liveKeyboardHeight: 302 })
  expect(storedHeight()).toBe(302)
  // A keyboard that goes away takes the mode along, but not the remembered height.
  expect(play([{ height: 0 }])).toMatchObject({ mode: 'collapsed', rememberedKeyboardHeight: 302 })
})

test('a swipe over the messages puts the tools away once, a slip of the finger does not', () => {
  const { play, usePanel, listHandlers } = startPanel()
  const at = (clientY: number) => ({ touches: [{ clientY }], changedTouches: [] }) as unknown as TouchEvent
  play([OPEN])
  listHandlers.onTouchStart(at(200))
  // Seven px from the start at 200 is still a slip; 192 below is eight px away, and the direction
  // doesn't matter.
  listHandlers.onTouchMove(at(207))
  expect(usePanel.getState().mode).toBe('panel')
  listHandlers.onTouchMove(at(192))
  expect(usePanel.getState().mode).toBe('collapsed')
  play([OPEN])
  // The same finger, now 100 px from its start: it has already dismissed once, so the reopened
  // tools stay.
  listHandlers.onTouchMove(at(100))
  expect(usePanel.getState().mode).toBe('panel')
})

test('an event without an effect draws nothing again', () => {
  const { play, dispatch, usePanel } = startPanel()
  const state = play([])
  dispatch({ type: 'collapse', reason: 'page-hidden' })
  // Compares by identity, not by content: an equal copy would already make the store's subscribers
  // draw again.
  expect(play(['close-panel', DOWN, UP, 'input-blur', 'input-touch-cancel'])).toBe(state)
  expect(usePanel.getState()).toBe(state)
})

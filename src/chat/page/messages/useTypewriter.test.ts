/*
 * Runs the typing hook against fake timers and compares the visible text after exact numbers of
 * ticks. `startTyping` wraps the hook so that each test reads as a sequence: change the text or
 * the streaming flag, tick, look at what is shown. The expected lengths follow from
 * `TYPEWRITER_DEFAULTS`, so another pace there changes them.
 */
import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TYPEWRITER_DEFAULTS } from './typewriterPace.ts'
import { useTypewriter } from './useTypewriter.ts'

beforeEach(() => void vi.useFakeTimers())
// Unmounting comes first, so that a pending tick is cancelled while the fake timers that hold it
// are still in place.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

/**
 * Six characters nine times are 54, cut to 50. Each is one UTF-16 unit, so `length` counts
 * characters here.
 */
const FIFTY = '岑老师慢慢说'.repeat(9).slice(0, 50)

function startTyping(text: string, streaming: boolean) {
  const onCaughtUp = vi.fn()
  const { result, rerender } = renderHook(
    (props: { text: string; streaming: boolean }) =>
      useTypewriter(props.text, props.streaming, TYPEWRITER_DEFAULTS, onCaughtUp),
    { initialProps: { text, streaming } },
  )
  return {
    onCaughtUp,
    visible: () => result.current,
    change: (next: string, isStreaming: boolean) => rerender({ text: next, streaming: isStreaming }),
    tick: (count = 1) => {
      // Each tick needs its own `act`: the next timer is set by an effect that runs after the
      // state change of the last one.
      for (let i = 0; i < count; i++) act(() => vi.advanceTimersByTime(TYPEWRITER_DEFAULTS.tickMs))
    },
  }
}

test('types faster the further it is behind, holds the newest character back, and tells once', () => {
  const typing = startTyping(FIFTY, true)
  const lengths = Array.from({ length: 22 }, () => {
    typing.tick()
    return typing.visible().length
  })
  // The target is 49 while streaming. The first step is ceil(49 / 10) = 5, at 10 shown it is
  // ceil(39 / 10) = 4, and from 39 on it is 1.
  expect(lengths).toEqual([
    5, 10, 14, 18, 22, 25, 28, 31, 33, 35, 37, 39, 40, 41, 42, 43, 44, 45, 46, 47, 48, 49,
  ])
  typing.tick(5)
  expect(typing.visible()).toHaveLength(49)
  expect(typing.onCaughtUp).toHaveBeenCalledTimes(1)

  // The end of the stream raises the target from 49 to 50, so a single tick is enough.
  typing.change(FIFTY, false)
  typing.tick()
  expect(typing.visible()).toBe(FIFTY)
})

test('shows a complete message at once, and types what is added to it later', () => {
  const typing = startTyping('坐。', false)
  expect(typing.visible()).toBe('坐。')
  typing.change('坐。慢慢说。', false)
  expect(typing.visible()).toBe('坐。')
  typing.tick(2)
  expect(typing.visible()).toBe('坐。慢慢')
  expect(typing.onCaughtUp).not.toHaveBeenCalled()
})

test('a text that was taken back is shortened at once', () => {
  const typing = startTyping(FIFTY, true)
  typing.tick(22)
  typing.change('岑老师', true)
  expect(typing.visible()).toBe('岑老')
  typing.change('', true)
  expect(typing.visible()).toBe('')
})

test('a family arrives as one character, however it is cut on its way', () => {
  const typing = startTyping('好👨‍👩', true)
  typing.tick(3)
  expect(typing.visible()).toBe('好')
  typing.change('好👨‍👩‍👧。', true)
  typing.tick(3)
  expect(typing.visible()).toBe('好👨‍👩‍👧')
})

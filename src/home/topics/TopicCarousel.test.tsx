/*
 * Checks the carousel's timing, swipes and changing lists from the outside, with fake timers and
 * real touch events. Each test works through the small set of actions that draw returns.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TopicCarousel } from './TopicCarousel.tsx'

const TOPICS = ['甲', '乙', '丙'].map(question => ({ id: question, label: '来自', question }))

function draw(topics = TOPICS, active = true) {
  const open = vi.fn()
  const carousel = (shown: typeof TOPICS, isActive: boolean) => (
    <TopicCarousel topics={shown} active={isActive} onOpenTopic={({ question }) => open(question)} />
  )
  const { rerender } = render(carousel(topics, active))
  return {
    change: (shown: typeof TOPICS, isActive = true) => rerender(carousel(shown, isActive)),
    // Taps the chat button and reads the latest question handed to the callback, so a topic counts
    // as shown only if it is the one that would open.
    shown() {
      fireEvent.click(screen.getByTestId('home.topic.chat'))
      return open.mock.lastCall?.[0]
    },
    swipe(dx: number) {
      const card = screen.getByTestId('home.topic')
      fireEvent.touchStart(card, { touches: [{ clientX: 200 }] })
      fireEvent.touchEnd(card, { changedTouches: [{ clientX: 200 + dx }] })
    },
    wait: (ms: number) => act(() => vi.advanceTimersByTime(ms)),
  }
}

beforeEach(() => void vi.useFakeTimers())
// Unmounting comes first, while the fake timers under which the wait began are still in place.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

test('it turns every five seconds while somebody looks; a swipe turns it either way and begins the wait anew', () => {
  const carousel = draw()
  carousel.wait(5000)
  expect(carousel.shown()).toBe('乙')
  carousel.wait(4000)
  // Forty pixels still count as a tap and turn nothing; 41 are a swipe.
  carousel.swipe(-40)
  expect(carousel.shown()).toBe('乙')
  carousel.swipe(-41)
  // Had the swipe not restarted the wait, the turn due after one more second would have moved on
  // to 甲.
  carousel.wait(4000)
  expect(carousel.shown()).toBe('丙')
  carousel.swipe(-41)
  expect(carousel.shown()).toBe('甲')
  carousel.swipe(41)
  expect(carousel.shown()).toBe('丙')

  carousel.change(TOPICS, false)
  // Long enough for four turns, which would end on 甲 if the timer still ran.
  carousel.wait(20_000)
  expect(carousel.shown()).toBe('丙')
})

test('a shorter list shows its last topic, and stays there when it grows again', () => {
  const carousel = draw()
  // A swipe back from the first topic wraps to the third, which the shorter list then lacks.
  carousel.swipe(41)
  carousel.change(TOPICS.slice(0, 2))
  expect(carousel.shown()).toBe('乙')
  carousel.change(TOPICS)
  expect(carousel.shown()).toBe('乙')
})

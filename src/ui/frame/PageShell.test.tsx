/*
 * Checks when the page body asks for more content and when it jumps to the top. Heights are faked
 * on the element prototype, and each rerender stands for an update of the list. The calls of
 * `onEnd` are then counted.
 */
import { cleanup, fireEvent, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { PageShell } from './PageShell.tsx'

// Only unmounts the tree; a test that counts loads sets its own heights first.
afterEach(cleanup)

/** A body of 500 px whose content is as high as asked. */
function measureBody(contentHeight: number, visibleHeight = 500) {
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(visibleHeight)
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(contentHeight)
}

/**
 * Each call makes a new `<p>`, so the children differ on every rerender and the effect that loads
 * more runs again.
 */
const shell = (onEnd?: () => void, key?: number) => (
  <PageShell bodyClassName="body" onBodyScrollToLower={onEnd} scrollToTopKey={key}>
    <p>row</p>
  </PageShell>
)

const bodyOf = (container: HTMLElement) => container.querySelector<HTMLElement>('.body') ?? document.body

// Content may be 60 px higher than the body and still count as fitting: 500 + 60 = 560 loads, 561
// doesn't. A height of 0 means a covered page, which must not load.
test.each([
  { contentHeight: 560, visibleHeight: 500, calls: 1 },
  { contentHeight: 561, visibleHeight: 500, calls: 0 },
  { contentHeight: 0, visibleHeight: 0, calls: 0 },
])(
  '$contentHeight px in $visibleHeight px load more by themselves: $calls',
  ({ contentHeight, visibleHeight, calls }) => {
    measureBody(contentHeight, visibleHeight)
    const onEnd = vi.fn()
    render(shell(onEnd))
    expect(onEnd).toHaveBeenCalledTimes(calls)
  },
)

test('a list that never fills the page stops loading by itself, but not by scrolling', () => {
  measureBody(100)
  const onEnd = vi.fn()
  const { container, rerender } = render(shell(onEnd))
  // With the first render that makes 31 chances to load, of which the limit lets 20 through.
  for (let render = 0; render < 30; render++) rerender(shell(onEnd))
  expect(onEnd).toHaveBeenCalledTimes(20)
  // The scroll handler has no such limit, so this gives call 21.
  fireEvent.scroll(bodyOf(container))
  expect(onEnd).toHaveBeenCalledTimes(21)
})

test('at the end of a long list each render asks for more, and nowhere else', () => {
  measureBody(2000)
  const onEnd = vi.fn()
  const { container, rerender } = render(shell(onEnd))
  // The end begins at 2000 - 60 = 1940: 1439 + 500 = 1939 falls short of it, 1440 + 500 reaches
  // it.
  bodyOf(container).scrollTop = 1439
  rerender(shell(onEnd))
  expect(onEnd).not.toHaveBeenCalled()
  bodyOf(container).scrollTop = 1440
  // Content that overflows the page isn't counted against the limit of 20, so all 30 renders ask.
  for (let render = 0; render < 30; render++) rerender(shell(onEnd))
  expect(onEnd).toHaveBeenCalledTimes(30)
})

test('a new key scrolls to the top, anything else leaves the place', () => {
  const { container, rerender } = render(shell(undefined, 1))
  const body = bodyOf(container)
  // Set after the first render, because mounting scrolls to the top as well.
  body.scrollTop = 300
  rerender(shell(undefined, 1))
  expect(body.scrollTop).toBe(300)
  rerender(shell(undefined, 2))
  expect(body.scrollTop).toBe(0)
})

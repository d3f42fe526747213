/*
 * Checks that an open sheet answers to keys only while its page is on top. The first Escape closes
 * it as usual; then a second page is pushed over it, and the same keys must pass it by.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { CHAT_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { BottomSheet } from './BottomSheet.tsx'

afterEach(cleanup)

/**
 * The mock closes nothing: visible stays set, so the sheet is still open when its page gets
 * covered.
 */
const onClose = vi.fn()
const PageWithSheet = () => (
  <BottomSheet visible onClose={onClose}>
    山水蒙
  </BottomSheet>
)
const PlainPage = () => <p>首页</p>

test('a sheet on a covered page leaves the keys to the page above it', async () => {
  history.replaceState(null, '', CHAT_PAGE_PATH)
  pageStack.start({
    routes: [
      { path: CHAT_PAGE_PATH, title: '塔维', load: async () => ({ default: PageWithSheet }) },
      { path: HOME_PAGE_PATH, title: '首页', load: async () => ({ default: PlainPage }) },
    ],
    notFound: url => url,
  })
  render(<PageStackView />)
  await screen.findByRole('dialog')
  fireEvent.keyDown(document, { key: 'Escape' })
  expect(onClose).toHaveBeenCalledOnce()

  act(() => pageStack.push(HOME_PAGE_PATH))
  await screen.findByText('首页')
  fireEvent.keyDown(document, { key: 'Escape' })
  expect(onClose).toHaveBeenCalledOnce()
  // fireEvent returns false once a handler calls preventDefault, so true means that nobody trapped
  // the Tab.
  expect(fireEvent.keyDown(document, { key: 'Tab' })).toBe(true)
})

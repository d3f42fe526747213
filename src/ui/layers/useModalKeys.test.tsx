/*
 * Checks who answers Escape, Tab and the phone's back button while a sheet is open: the sheet
 * itself, or the page that has since been pushed over it. A sheet without `onClose` is tried as
 * well.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { CHAT_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { BottomSheet } from './BottomSheet.tsx'
import { goBackInLayers } from './useModalKeys.ts'

afterEach(cleanup)

/**
 * Not reset between the steps, so the counts add up: Escape makes the first call, the back button
 * the second.
 */
const onClose = vi.fn()
const PageWithSheet = () => (
  <BottomSheet visible onClose={onClose}>
    山水蒙
  </BottomSheet>
)
const PlainPage = () => <p>首页</p>

test('a sheet on a covered page leaves the keys and the phone’s button to the page above it', async () => {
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
  expect(goBackInLayers()).toBe(true)
  expect(onClose).toHaveBeenCalledTimes(2)

  act(() => pageStack.push(HOME_PAGE_PATH))
  await screen.findByText('首页')
  fireEvent.keyDown(document, { key: 'Escape' })
  expect(goBackInLayers()).toBe(false)
  expect(onClose).toHaveBeenCalledTimes(2)
  // `fireEvent` returns false once a handler calls `preventDefault`; true shows that the covered
  // sheet no longer holds on to Tab.
  expect(fireEvent.keyDown(document, { key: 'Tab' })).toBe(true)
})

test('a sheet that can’t close now keeps the press of the phone’s button', () => {
  render(<BottomSheet visible>支付中…</BottomSheet>)
  // True means the press is used up, although nothing closes.
  expect(goBackInLayers()).toBe(true)
  expect(screen.getByRole('dialog')).toBeTruthy()
})

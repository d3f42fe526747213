import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { PageView } from '@/pagestack/PageView.tsx'
import { BottomSheet } from './BottomSheet.tsx'

afterEach(cleanup)

const onClose = vi.fn()
const PageWithSheet = () => (
  <BottomSheet visible onClose={onClose}>
    山水蒙
  </BottomSheet>
)

test('a sheet on a covered page leaves the keys to the page above it', async () => {
  const path = '/pages/chat/index'
  const route = { path, title: '塔维', load: async () => ({ default: PageWithSheet }) }
  const page = { key: 'chat', route, path, fullPath: path, query: {} }
  const view = (isOnTop: boolean) => <PageView page={page} isOnTop={isOnTop} isAppInFront />

  const { rerender } = render(view(true))
  await screen.findByRole('dialog')
  fireEvent.keyDown(document, { key: 'Escape' })
  expect(onClose).toHaveBeenCalledOnce()

  rerender(view(false))
  fireEvent.keyDown(document, { key: 'Escape' })
  expect(onClose).toHaveBeenCalledOnce()
  expect(fireEvent.keyDown(document, { key: 'Tab' })).toBe(true)
})

/*
 * Checks which actions the dialog offers and which callback each one reaches, with and without a
 * confirm label.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { ConfirmDialog } from './ConfirmDialog.tsx'

afterEach(cleanup)

const actions = () => screen.getAllByRole('button').map(button => button.textContent)

test('without a confirm label the one action closes', () => {
  const onClose = vi.fn()
  const onConfirm = vi.fn()
  // `confirmDisabled` is passed on purpose: it concerns the confirm action, so the single closing
  // button must still work.
  render(<ConfirmDialog visible title="已歇" confirmDisabled onClose={onClose} onConfirm={onConfirm} />)
  expect(actions()).toEqual(['关闭'])
  screen.getByText('关闭').click()
  expect([onClose.mock.calls.length, onConfirm.mock.calls.length]).toEqual([1, 0])
})

test('a disabled confirm action ignores taps, the other one still closes', () => {
  const onClose = vi.fn()
  const onConfirm = vi.fn()
  const props = { visible: true, title: '改名', confirmLabel: '保存', onClose, onConfirm }
  const { rerender } = render(<ConfirmDialog {...props} confirmDisabled />)
  expect(actions()).toEqual(['再想想', '保存'])
  screen.getByText('保存').click()
  expect(onConfirm).not.toHaveBeenCalled()
  screen.getByText('再想想').click()
  expect(onClose).toHaveBeenCalledOnce()

  // `onClose` is a mock and `visible` stayed true, so the same dialog is still open and can be
  // rendered again with its action enabled.
  rerender(<ConfirmDialog {...props} />)
  screen.getByText('保存').click()
  expect(onConfirm).toHaveBeenCalledOnce()
})

import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { SubjectForm } from './SubjectForm.tsx'

afterEach(cleanup)

test('on a dark screen the guardian is asked on a light card, in its own colours', async () => {
  const save = vi.fn()
  const child = { year: new Date().getFullYear() - 5, month: 3, day: 8, hour: 9 }
  render(
    <SubjectForm
      tone="dark"
      requireLabel={false}
      prefill={child}
      guardianConsentMode
      submitLabel="继 续"
      onSubmit={save}
    />,
  )
  fireEvent.click(screen.getByText('继 续'))
  const dialog = await screen.findByRole('dialog')
  expect(dialog.closest('.tv-subject-dark')).toBeNull()
  expect(save).not.toHaveBeenCalled()
})

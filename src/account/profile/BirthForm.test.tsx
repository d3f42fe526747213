/*
 * Checks when BirthForm asks for the gender and which gender it hands to onSubmit, depending on
 * the profile's gender and the one on record.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { Subject } from '@/shared/Subject.ts'
import { BirthForm } from './BirthForm.tsx'

// Removes the rendered form, so the queries on screen find only that of the current test.
afterEach(cleanup)

const self: Subject = {
  id: 'me',
  kind: 'self',
  label: '林见山',
  calendar: 'solar',
  gender: 'female',
  birthYear: 1990,
  birthMonth: 5,
  birthDay: 12,
  birthHour: 8,
  birthMinute: 30,
}

test('the gender is asked for where it is on no record, with nothing chosen', async () => {
  const save = vi.fn()
  // The cast gets past the type, which demands a gender, to imitate a record without one.
  const withoutGender = { ...self, gender: undefined as never }
  const { rerender } = render(<BirthForm self={withoutGender} gender={null} onSubmit={save} />)
  // The async act lets promises started by the click settle before the expectations run.
  const submit = () => act(async () => void fireEvent.click(screen.getByTestId('birth-form.submit')))
  await submit()
  expect(save).not.toHaveBeenCalled()
  // It has become known elsewhere meanwhile: the question stays, or the form couldn't be sent.
  rerender(<BirthForm self={self} gender="female" onSubmit={save} />)
  // Finding the option at all proves that the question outlived the rerender. The second argument
  // expected below still has null, although the props say female by now.
  fireEvent.click(screen.getByText('女'))
  await submit()
  expect(save).toHaveBeenCalledWith(
    expect.objectContaining({ gender: 'female' }),
    expect.objectContaining({ gender: null }),
  )
})

// The profile's gender goes before the one on record, which is used only where the profile has
// none.
test.each([
  { gender: 'male', saved: 'male' },
  { gender: null, saved: 'female' },
] as const)(
  'with the gender $gender in the profile and a woman on record, $saved is saved unasked',
  async ({ gender, saved }) => {
    const save = vi.fn()
    render(<BirthForm self={self} gender={gender} onSubmit={save} />)
    expect(screen.queryByText('女')).toBeNull()
    await act(async () => void fireEvent.click(screen.getByTestId('birth-form.submit')))
    expect(save.mock.calls[0]?.[0]).toMatchObject({ gender: saved })
  },
)

/*
 * Renders the whole form with stubbed saves and checks two things: when a guardian is asked, and
 * where a failed save is told. For the failures the test holds the rejection back until the reader
 * has left or stayed, with the page stack mocked so that the form's page can be there or gone.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { StackPage } from '@/pagestack/createPageStack.ts'
import { PageContext } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { notifier } from '@/platform/notifier.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { SubjectForm } from './SubjectForm.tsx'

// Unmounts what a test rendered, so that the queries of the next one don't find an old form.
afterEach(cleanup)

test('on a dark screen the guardian is asked on a light card, in its own colours', async () => {
  const save = vi.fn()
  // Counted from the current year, so the child is four or five on whatever day the test runs and
  // stays under 14.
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
  // The card has to stand outside the dark wrapper, or the styles that depend on
  // `.tv-subject-dark` would reach it.
  expect(dialog.closest('.tv-subject-dark')).toBeNull()
  // Opening the question must not save yet; that waits for the answer.
  expect(save).not.toHaveBeenCalled()
})

// The stored consent spares the question here because the form opens with the stored birth and
// calendar and nothing is edited.
test.each([
  { consent: null, isAsked: true },
  { consent: '2026-01-31T08:00:00Z', isAsked: false },
])('with the consent $consent on record, a guardian is asked: $isAsked', async ({ consent, isAsked }) => {
  const save = vi.fn()
  const child: Subject = {
    id: 'child',
    kind: 'contact',
    label: '小满',
    calendar: 'solar',
    gender: 'female',
    relation: 'child',
    birthYear: new Date().getFullYear() - 5,
    birthMonth: 3,
    birthDay: 8,
    birthHour: 9,
    birthMinute: 0,
    guardianConsentAt: consent,
  }
  render(<SubjectForm initial={child} requireLabel guardianConsentMode submitLabel="保 存" onSubmit={save} />)
  await act(async () => void fireEvent.click(screen.getByText('保 存')))
  expect(screen.queryByRole('dialog') !== null).toBe(isAsked)
  expect(save).toHaveBeenCalledTimes(isAsked ? 0 : 1)
})

test.each([
  { reader: 'whoever still sees the form', leave() {}, told: ['in the form'] },
  { reader: 'whoever has left it', leave: cleanup, told: ['in a toast'] },
  {
    reader: 'whoever leaves just now, while the page slides away',
    // The form stays mounted here while its page is gone from the stack, which shows that being
    // mounted isn't enough to count as open.
    leave: () => void vi.spyOn(pageStack, 'pages').mockReturnValue([]),
    told: ['in a toast'],
  },
  {
    reader: 'the next person',
    // The form is gone and the session belongs to somebody else, who must not hear of the first
    // person's failed save.
    leave() {
      cleanup()
      useSessionStore.getState().setSession('ben', 'b', 'r')
    },
    told: [],
  },
])('of a save that fails $reader is told $told', async ({ leave, told }) => {
  const page = { key: 'form' } as StackPage
  vi.spyOn(pageStack, 'pages').mockReturnValue([page])
  // The spy may be the one from the row before, so its recorded calls are cleared.
  const toast = vi.spyOn(notifier, 'toast').mockReset()
  let fail = () => {}
  const save = () =>
    new Promise<void>((_, reject) => {
      // `fail` does something only once the form has called `save`; the click therefore has to
      // come before it.
      fail = () => reject(new Error('500'))
    })
  const birth = { year: 1990, month: 5, day: 12, hour: 8 }
  render(
    <PageContext value={page}>
      <SubjectForm requireLabel={false} prefill={birth} submitLabel="保 存" onSubmit={save} />
    </PageContext>,
  )
  fireEvent.click(screen.getByText('保 存'))
  leave()
  await act(async () => fail())
  const inForm = screen.queryAllByText('保存失败，请稍后再试').map(() => 'in the form')
  // Both places go into one list, so a message told twice or in the wrong place fails as well as a
  // missing one.
  expect([...inForm, ...toast.mock.calls.map(() => 'in a toast')]).toEqual(told)
})

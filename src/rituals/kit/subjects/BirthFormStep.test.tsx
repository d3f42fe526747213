import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { queryClient } from '@/state/queryClient.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import { BirthFormStep } from './BirthFormStep.tsx'

const BIRTH = { birthYear: 1991, birthMonth: 5, birthDay: 12, birthHour: 8, birthMinute: 30 } as const
const onRecord = {
  ...BIRTH,
  id: 'me',
  kind: 'self',
  label: '林见山',
  calendar: 'solar',
  gender: 'male',
} as const
const QUESTION = '你的档案里已有生辰'

afterEach(() => {
  cleanup()
  queryClient.clear()
})

/** Somebody without a name gets a birth, and is called 我. The records come, or fail to, when `answer` says so. */
async function saveAsSelf() {
  let answer = (_: Subject | null) => {}
  let fail = () => {}
  vi.spyOn(quietApiClient, 'getProfile').mockReturnValue(
    new Promise((resolve, reject) => {
      answer = self => resolve({ self, contacts: [] } as unknown as ProfileOverview)
      fail = () => reject(new Error('offline'))
    }),
  )
  const save = vi.spyOn(quietApiClient, 'upsertSelfSubject').mockResolvedValue(onRecord)
  const run = { answer: vi.fn(async () => {}) }
  const ritual = { snapshot: ritualSnapshot({}), run, ownContacts: new Map() } as unknown as RitualProps
  const prefill = { year: 1991, month: 5, day: 12, hour: 8, minute: 30, calendar: 'solar', gender: 'male' }
  const request = { subjectId: '', subjectLabel: '', forSelf: false, needsLabel: true, prefill } as const
  render(
    <QueryClientProvider client={queryClient}>
      <BirthFormStep ritual={ritual} request={request} title="" submitLabel="确定" />
    </QueryClientProvider>,
  )
  fireEvent.input(screen.getByTestId('subject-form.label'), { target: { value: '我' } })
  fireEvent.click(screen.getByText('朋友'))
  await act(async () => screen.getByTestId('subject-form.submit').click())
  expect(save).not.toHaveBeenCalled()
  return {
    save,
    run,
    answer: (self: Subject | null) => act(async () => answer(self)),
    fail: () => act(async () => fail()),
  }
}

test('the user’s own birth is replaced only after a question, however late their record comes', async () => {
  const { save, answer } = await saveAsSelf()
  await answer({ ...onRecord, birthYear: 1990 })
  expect(screen.getByText(QUESTION)).toBeTruthy()
  expect(save).not.toHaveBeenCalled()
  await act(async () => screen.getByText('更新我的').click())
  expect(save).toHaveBeenCalledOnce()
})

test.each([
  { name: 'a first birth', self: null },
  { name: 'the birth that an earlier try, whose answer got lost, has put on record', self: onRecord },
])('$name is saved without a question', async ({ self }) => {
  const { run, answer } = await saveAsSelf()
  await answer(self)
  await waitFor(() => expect(run.answer).toHaveBeenCalled())
  expect(screen.queryByText(QUESTION)).toBeNull()
})

test('while nobody can tell what is on record, nothing is saved, and the form says so', async () => {
  const { save, fail } = await saveAsSelf()
  await fail()
  expect(screen.getByText('保存失败，请稍后再试')).toBeTruthy()
  expect(save).not.toHaveBeenCalled()
})

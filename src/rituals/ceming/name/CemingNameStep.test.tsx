/*
 * Runs the name step against a stubbed API, to see that a birth already saved elsewhere is
 * replaced only after the user agrees. The form, the saving hook and the dialog are the real ones;
 * just the profile calls are spied on.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { queryClient } from '@/state/queryClient.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import { CemingNameStep } from './CemingNameStep.tsx'

// A dialog that is still closing would outlive the test's window.
afterEach(cleanup)

test('a user without a birth replaces none that another phone has saved since, unless they say so', async () => {
  const onRecord = { id: 'me', kind: 'self', label: '林见山', calendar: 'solar', gender: 'male' } as const
  const birth = { birthYear: 1990, birthMonth: 5, birthDay: 12, birthHour: 8, birthMinute: 30 }
  // This is what the reload brings: a birth in 1990, of which the request below knows nothing.
  const profile = { self: { ...onRecord, ...birth }, contacts: [] } as unknown as ProfileOverview
  vi.spyOn(quietApiClient, 'getProfile').mockResolvedValue(profile)
  vi.spyOn(quietApiClient, 'updateProfileIdentity').mockResolvedValue({ displayName: '林见山' })
  const save = vi.spyOn(quietApiClient, 'upsertSelfSubject').mockResolvedValue(profile.self as Subject)
  const snapshot = ritualSnapshot({ collected: { pick_subject: { subjectId: '', isSelf: true } } })
  const run = { answer: async () => {} }
  const ritual = { snapshot, run, ownContacts: new Map() } as unknown as RitualProps
  // One year off from the record. With 1990 the births would be the same, and the step would be
  // answered without a dialog or a save.
  const entered = { y: 1991, m: 5, d: 12, cal: 'solar' } as const
  // The birth is prefilled, but the empty subjectId says that it isn't on record. So even an
  // untouched form has to look at the profile first.
  const request = { subjectId: '', forSelf: true, name: '林见山', birth: entered, gender: 'male' } as const
  render(
    <QueryClientProvider client={queryClient}>
      <CemingNameStep ritual={ritual} request={request} />
    </QueryClientProvider>,
  )
  // The first tap only brings up the question; nothing may be written yet.
  await act(async () => screen.getByText('确定').click())
  expect(save).not.toHaveBeenCalled()
  // Agreeing saves the new year together with the hour 8 and minute 30 from the record.
  await act(async () => screen.getByText('更新我的').click())
  // The form asks for no hour: that on record stays.
  expect(save.mock.calls).toMatchObject([[{ ...birth, birthYear: 1991 }]])
})

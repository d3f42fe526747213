/*
 * Checks that `useSelfEdit` reloads derived data after a save and stops saving once the session
 * changes. The profile request is mocked with nothing stored under `self`, and `save` renders the
 * hook and submits an edit laid over `opened`. The hook runs with the app's shared `queryClient`
 * and session store, so the tests can watch a query and switch the user from outside.
 */
import { QueryClientProvider, QueryObserver } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSelfEdit } from './useSelfEdit.ts'

const opened = { label: '陈明', gender: 'male', calendar: 'solar' } as SubjectBody

// With `self` null, a birth year typed in a test is a change against the record.
beforeEach(() => {
  vi.spyOn(quietApiClient, 'getProfile').mockResolvedValue({
    identity: { displayName: '陈明' },
    gender: 'male',
    self: null,
    contacts: [],
    onboardingGuideCompletedAt: null,
  })
})

async function save(edited: Partial<SubjectBody>, onSaved = () => {}) {
  // Asks nothing and passes the body straight on, so what gets saved is decided by the hook alone.
  const guard = { submit: (body: SubjectBody, save: (body: SubjectBody) => Promise<void>) => save(body) }
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(() => useSelfEdit(guard, onSaved), { wrapper })
  await act(() => result.current.submit({ ...opened, ...edited }, opened))
}

test('what was made of the record is asked for once after a save', async () => {
  vi.spyOn(quietApiClient, 'upsertSelfSubject').mockResolvedValue({
    ...opened,
    id: 'me',
    kind: 'self',
  } as never)
  const queryFn = vi.fn().mockResolvedValue({})
  // A subscribed observer makes the query active, and invalidating an active query fetches it
  // again at once.
  new QueryObserver(queryClient, { queryKey: queryKeys.homeDailyKeywords(), queryFn }).subscribe(() => {})
  // The first fetch has to settle before the save, or the two could not be told apart in the
  // count.
  await vi.waitFor(() => expect(queryClient.isFetching()).toBe(0))
  await save({ birthYear: 1991 })
  // One call comes from subscribing and one from the save; a third would mean that the save
  // refreshed twice.
  expect(queryFn).toHaveBeenCalledTimes(2)
})

test('what is still to be saved when another person signs in goes into nobody else’s record', async () => {
  // The name is the first step of a save, so switching the session inside its answer leaves the
  // gender step still to come.
  vi.spyOn(quietApiClient, 'updateProfileIdentity').mockImplementation(async () => {
    useSessionStore.getState().setSession('ben', 'b', 'r')
    return { displayName: '阿青' }
  })
  const others = [vi.spyOn(quietApiClient, 'setMyGender'), vi.spyOn(quietApiClient, 'upsertSelfSubject')]
  const onSaved = vi.fn()
  await save({ label: '阿青', gender: 'female' }, onSaved)
  // `onSaved` is the last step of the same loop, so it is held back along with the requests.
  for (const call of [...others, onSaved]) expect(call).not.toHaveBeenCalled()
})

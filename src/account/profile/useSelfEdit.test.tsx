import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { queryClient } from '@/state/queryClient.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSelfEdit } from './useSelfEdit.ts'

test('what is still to be saved when another person signs in goes into nobody else’s record', async () => {
  vi.spyOn(quietApiClient, 'getProfile').mockResolvedValue({
    identity: { displayName: '陈明' },
    gender: 'male',
    self: null,
    contacts: [],
    onboardingGuideCompletedAt: null,
  })
  vi.spyOn(quietApiClient, 'updateProfileIdentity').mockImplementation(async () => {
    useSessionStore.getState().setSession('ben', 'b', 'r')
    return { displayName: '阿青' }
  })
  const others = [vi.spyOn(quietApiClient, 'setMyGender'), vi.spyOn(quietApiClient, 'upsertSelfSubject')]
  const onSaved = vi.fn()
  const guard = { submit: (body: SubjectBody, save: (body: SubjectBody) => Promise<void>) => save(body) }
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(() => useSelfEdit(guard, onSaved), { wrapper })
  const opened = { label: '陈明', gender: 'male', calendar: 'solar' } as SubjectBody
  await act(() => result.current.submit({ ...opened, label: '阿青', gender: 'female' }, opened))
  for (const call of [...others, onSaved]) expect(call).not.toHaveBeenCalled()
})

import { cleanup, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useBaziReportGuard } from './useBaziReportGuard.tsx'

const mother = { id: 'mother', birthYear: 1963, birthHour: 6 } as Subject

test.each([
  { name: 'fails for whoever has left before they could be asked', nextPerson: null, end: 'rejected' },
  { name: 'comes to nothing once somebody else has signed in', nextPerson: 'ben', end: 'fulfilled' },
])('an edit that would void a report $name', async ({ nextPerson, end }) => {
  let answer = () => {}
  vi.spyOn(quietApiClient, 'listSubjectArtifacts').mockReturnValue(
    new Promise((_, reject) => {
      answer = () => reject(new Error('500'))
    }),
  )
  const save = vi.fn()
  const { result } = renderHook(useBaziReportGuard)
  const submitted = result.current.submit({ ...mother, birthHour: 7 }, save, mother)
  cleanup()
  if (nextPerson) useSessionStore.getState().setSession(nextPerson, 'b', 'r')
  answer()
  expect((await Promise.allSettled([submitted]))[0].status).toBe(end)
  expect(save).not.toHaveBeenCalled()
})

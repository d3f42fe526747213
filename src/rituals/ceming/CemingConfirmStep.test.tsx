/*
 * Renders the confirm step with a stubbed ritual and checks two things: that an empty name leads
 * to the edit answer, and that the report chooser is out of reach while an answer is under way.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/api/apiClient.ts'
import { queryClient } from '@/state/queryClient.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import type { CemingConfirmView } from '../payloads/parseCemingConfirm.ts'
import { CemingConfirmStep } from './CemingConfirmStep.tsx'

// Removes the rendered step after each test, so that the next one finds only its own texts.
afterEach(cleanup)

function confirmName(fields: Partial<CemingConfirmView>) {
  const answer = vi.fn(async () => true)
  const view = {
    subjectId: 'mother',
    subjectLabel: '妈妈',
    birthSummary: '1963年',
    name: '',
    existingReports: [],
    hasExisting: false,
    ...fields,
  }
  // Rendering this again with another flag updates the mounted step instead of replacing it, so
  // its state is kept between the calls.
  const stepWith = (isAdvancing: boolean) => (
    <QueryClientProvider client={queryClient}>
      <CemingConfirmStep ritual={{ answer, isAdvancing } as unknown as RitualProps} view={view} />
    </QueryClientProvider>
  )
  const { rerender } = render(stepWith(false))
  return { answer, setAdvancing: (isAdvancing: boolean) => rerender(stepWith(isAdvancing)) }
}

test('without a name there is nothing to read: the form asks for it', () => {
  const { answer } = confirmName({})
  screen.getByText('先填名字').click()
  expect(answer.mock.calls).toEqual([[{ edited: true, subjectId: 'mother' }]])
})

test('while one choice is on its way no other can be made, which might cost a card', () => {
  // The promise never settles, so no late response can change the chooser during the test.
  vi.spyOn(apiClient, 'listSubjectArtifacts').mockReturnValue(new Promise(() => {}))
  const existingReports = [{ artifactId: 'old', subjectId: 'mother', locked: true }]
  const { setAdvancing } = confirmName({ name: '林晚', existingReports, hasExisting: true })
  fireEvent.click(screen.getByText('就测这个名字'))
  expect(screen.getByText('调出 ›')).toBeDefined()
  setAdvancing(true)
  expect(screen.queryByText('调出 ›')).toBeNull()
  // It got lost: the user is still choosing.
  setAdvancing(false)
  // The chooser is back without another click on 就测这个名字, which shows that the choice of screen
  // outlived the loading state.
  expect(screen.getByText('调出 ›')).toBeDefined()
})

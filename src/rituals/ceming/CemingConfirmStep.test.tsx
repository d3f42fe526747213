import { QueryClientProvider } from '@tanstack/react-query'
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { queryClient } from '@/state/queryClient.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { CemingConfirmStep } from './CemingConfirmStep.tsx'

test('without a name there is nothing to read: the form asks for it', () => {
  const answer = vi.fn(async () => true)
  const view = {
    subjectId: 'mother',
    subjectLabel: '妈妈',
    birthSummary: '1963年',
    name: '',
    existingReports: [],
    hasExisting: false,
  }
  render(
    <QueryClientProvider client={queryClient}>
      <CemingConfirmStep ritual={{ answer } as unknown as RitualProps} view={view} />
    </QueryClientProvider>,
  )
  screen.getByText('先填名字').click()
  expect(answer.mock.calls).toEqual([[{ edited: true, subjectId: 'mother' }]])
})

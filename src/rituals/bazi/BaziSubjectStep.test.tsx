/*
 * Checks that the subject picker follows the contacts on the server and not just the candidates it
 * was handed. The cache starts with an old list, the server's list grows midway, and the names on
 * screen are compared after each step.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { Subject } from '@/shared/Subject.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { RitualStepBackContext } from '../kit/useRitualStepBack.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { BaziSubjectStep } from './BaziSubjectStep.tsx'

const contact = (label: string) =>
  ({ id: label, kind: 'contact', label, calendar: 'solar', gender: 'female', birthYear: 1963 }) as Subject
const asked = { id: '妈妈', kind: 'contact', label: '妈妈', hasBirth: true } as const

test('who was put on record elsewhere meanwhile can be chosen; who was deleted there can’t', async () => {
  queryClient.setQueryData(queryKeys.subjectSelf(), null)
  // The early updatedAt makes this entry stale, so mounting the step asks the server once and 前任,
  // who is no longer there, disappears.
  queryClient.setQueryData(queryKeys.subjectsContacts(), [contact('妈妈'), contact('前任')], { updatedAt: 1 })
  // Read at each request, so a name pushed later turns up in the next answer.
  const onRecord = ['妈妈']
  const askServer = vi
    .spyOn(quietApiClient, 'listContactSubjects')
    .mockImplementation(async () => onRecord.map(contact))
  const answer = vi.fn(async () => true)
  // Handed in through the context, so the test can trigger the step back itself.
  const stepBack: { current: (() => void) | null } = { current: null }
  const ritual = { answer, ownContacts: new Map() } as unknown as RitualProps
  await act(async () =>
    render(
      <QueryClientProvider client={queryClient}>
        <RitualStepBackContext value={stepBack}>
          <BaziSubjectStep ritual={ritual} candidates={[asked]} />
        </RitualStepBackContext>
      </QueryClientProvider>,
    ),
  )
  // queryByText gives null for a missing name instead of throwing, so the filter keeps those on
  // screen, in this fixed order.
  const names = () => ['妈妈', '外婆', '前任'].filter(name => screen.queryByText(name))
  expect([names(), askServer.mock.calls.length]).toEqual([['妈妈'], 1])

  await act(async () => screen.getByText('＋ 新的人').click())
  onRecord.push('外婆')
  await act(async () => stepBack.current?.())
  expect(names()).toEqual(['妈妈', '外婆'])
  screen.getByText('外婆').click()
  // The outer array must match in length too, so this also proves that there was exactly one
  // answer.
  expect(answer.mock.calls).toMatchObject([[{ subjectId: '外婆', hasBirth: true, isSelf: false }]])
})

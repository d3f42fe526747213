/*
 * Tests the guard where the user leaves, or the session changes, while a request is still running.
 * The report list is mocked, and promises are settled by hand so that leaving falls exactly
 * between request and answer. The first group covers the time before the question, the second a
 * save that fails after it.
 */
import { act, cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import { notifier } from '@/platform/notifier.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useBaziReportGuard } from './useBaziReportGuard.tsx'

afterEach(cleanup)

/**
 * Only the fields needed here are set; the others are undefined on both sides and compare as
 * equal.
 */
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
  // Unmounts the hook while the list is still awaited, which is what leaving the page amounts to.
  cleanup()
  if (nextPerson) useSessionStore.getState().setSession(nextPerson, 'b', 'r')
  answer()
  // `allSettled` lets one assertion cover both ends without a rejection failing the test.
  expect((await Promise.allSettled([submitted]))[0].status).toBe(end)
  expect(save).not.toHaveBeenCalled()
})

test.each([
  { reader: 'whoever still sees the form', leave() {}, told: '网络连接异常，请稍后重试' },
  { reader: 'whoever has left it', leave: cleanup, told: '保存失败，请稍后再试' },
])('a save that fails after the question is told to $reader: $told', async ({ leave, told }) => {
  vi.spyOn(quietApiClient, 'listSubjectArtifacts').mockRejectedValue(new Error('500'))
  const toast = vi.spyOn(notifier, 'toast').mockReset()
  let fail = () => {}
  const save = () =>
    new Promise<void>((_, reject) => {
      fail = () => reject(new HttpError('network', ''))
    })
  const { result } = renderHook(useBaziReportGuard)
  // Hour 7 instead of 6 changes the chart, and as the list can't be loaded, the guard asks rather
  // than saves.
  await act(() => result.current.submit({ ...mother, birthHour: 7 }, save, mother))
  render(result.current.dialog)
  fireEvent.click(screen.getByText('仍要保存'))
  leave()
  await act(async () => fail())
  // Comparing all calls also proves that the failure is told just once.
  expect(toast.mock.calls).toEqual([[told]])
})

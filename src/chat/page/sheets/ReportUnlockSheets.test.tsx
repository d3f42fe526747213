import { act, render, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { StackPage } from '@/pagestack/createPageStack.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createReportUnlocking } from '../controller/actions/reportUnlocking.ts'
import ReportUnlockSheets from './ReportUnlockSheets.tsx'

test('of two reports tapped on a slow line, the one that a card was spent on opens', async () => {
  vi.stubGlobal('fetch', async () => Response.json({}))
  const consume = vi
    .spyOn(quietCommerceClient, 'consumeReportCardForReport')
    .mockResolvedValue({ outcome: 'unlocked', ledgerId: 'ledger' })
  const clock = fakeClock()
  vi.spyOn(pageStack, 'top').mockReturnValue({ key: 'chat' } as StackPage)
  const unlocking = createReportUnlocking({ clock, pageStack }, 'chat')
  render(<ReportUnlockSheets unlocking={unlocking} />)

  const opened: string[] = []
  for (const artifactId of ['first', 'second'])
    act(() => unlocking.startReportUnlock({ artifactId, navigate: () => opened.push(artifactId) }))
  await waitFor(() => {
    clock.advance(2000)
    expect(opened).toEqual(['first'])
  })
  expect(consume.mock.calls.map(([{ artifactId }]) => artifactId)).toEqual(['first'])
})

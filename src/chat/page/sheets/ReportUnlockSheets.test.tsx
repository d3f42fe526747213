/*
 * Runs the unlock sheets against the real unlocking controller, with the network, the page stack
 * and the clock replaced. Each test taps reports, waits until the unlocking is idle, and then
 * checks which reports opened by themselves.
 */
import { act, cleanup, render, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { StackPage } from '@/pagestack/createPageStack.ts'
import { PageContext } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createReportUnlocking } from '../controller/actions/reportUnlocking.ts'
import ReportUnlockSheets from './ReportUnlockSheets.tsx'

afterEach(cleanup)

function setUp() {
  vi.stubGlobal('fetch', async () => Response.json({}))
  // The client is a shared object, so the reset drops calls recorded by an earlier test before the
  // count below relies on them.
  const consume = vi
    .spyOn(quietCommerceClient, 'consumeReportCardForReport')
    .mockReset()
    .mockResolvedValue({ outcome: 'unlocked', ledgerId: 'ledger' })
  const clock = fakeClock()
  const chat = { key: 'chat' } as StackPage
  const top = vi.spyOn(pageStack, 'top').mockReturnValue(chat)
  vi.spyOn(pageStack, 'pages').mockReturnValue([chat])
  const unlocking = createReportUnlocking({ clock, pageStack }, 'chat')
  // Spreads chat into a new object on each call, so that a rerender gives the context a new value
  // and reaches its consumers.
  const page = () => (
    <PageContext value={{ ...chat }}>
      <ReportUnlockSheets unlocking={unlocking} />
    </PageContext>
  )
  const { rerender } = render(page())
  const opened: string[] = []
  return {
    unlocking,
    consume,
    opened,
    tap: (artifactId: string) =>
      act(() => unlocking.startReportUnlock({ artifactId, navigate: () => opened.push(artifactId) })),
    /** The user reads something else, and comes back. */
    leaveAndReturn() {
      for (const key of ['report', 'chat']) {
        top.mockReturnValue({ key } as StackPage)
        rerender(page())
      }
    },
    // Waits for the idle state first and only then moves the fake clock on by 2000 ms, so that
    // timers set on the way have run before the test looks at what opened.
    async settle() {
      await waitFor(() =>
        expect(unlocking.useUnlocking.getState()).toEqual({ request: null, startingId: '' }),
      )
      clock.advance(2000)
    },
  }
}

test('of two reports tapped on a slow line, the one that a card was spent on opens', async () => {
  const { unlocking, consume, opened, tap, settle } = setUp()
  tap('first')
  tap('second')
  // The second tap came while the first was still starting and must not replace it.
  expect(unlocking.useUnlocking.getState().startingId).toBe('first')
  await settle()
  expect(opened).toEqual(['first'])
  expect(consume.mock.calls.map(([{ artifactId }]) => artifactId)).toEqual(['first'])
})

test('a report that is unlocked only after its user has read something else doesn’t open by itself', async () => {
  const { opened, tap, leaveAndReturn, settle } = setUp()
  tap('report')
  leaveAndReturn()
  await settle()
  expect(opened).toEqual([])
})

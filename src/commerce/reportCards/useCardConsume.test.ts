/*
 * Runs the hook against a scripted server, a spied toast and a clock that the tests move on by
 * hand. They look at three things: which requests go out, what `unlock` resolves to, and what the
 * user is told. The session store is the real one, so that a login can end in the middle of a
 * request.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import type { ReportCardUnlockOutcome } from '@/api/commerce/parseReportCardUnlock.ts'
import { sleep } from '@/shared/clock.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useCardConsume } from './useCardConsume.ts'

function setUp(...answers: (ReportCardUnlockOutcome | Error)[]) {
  const clock = fakeClock()
  const toast = vi.fn()
  const consume = vi.fn(async (_request: { artifactId: string; idempotencyKey: string }) => {
    // The last answer is never taken out, so a single `unlocking` serves all three requests of the
    // first test.
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (!answer || answer instanceof Error) throw answer
    return answer
  })
  const { result } = renderHook(() => useCardConsume({ consume, toast, clock }))
  return { cards: result, clock, consume, toast }
}

test('a report that is still being unlocked is asked for three times with one key', async () => {
  const { cards, clock, consume, toast } = setUp({ outcome: 'unlocking' })
  let outcome: unknown
  await act(async () => {
    const unlocking = cards.current.unlock('report', 'bazi')
    for (const requests of [1, 2, 3]) {
      await vi.waitFor(() => expect(consume).toHaveBeenCalledTimes(requests))
      // Gives the hook time to take in the answer and start its own wait; a clock moved on earlier
      // would miss that wait.
      await sleep(0)
      // One millisecond short of the 2000 nothing more may be sent; the last one sets off the next
      // request, or nothing after the third.
      clock.advance(1999)
      await sleep(0)
      expect(consume).toHaveBeenCalledTimes(requests)
      clock.advance(1)
    }
    outcome = await unlocking
  })
  expect(outcome).toMatchObject({ kind: 'pending' })
  expect(new Set(consume.mock.calls.map(([{ idempotencyKey }]) => idempotencyKey))).toEqual(
    new Set(['unlock:report']),
  )
  expect(toast.mock.calls).toEqual([['正在解锁，稍后刷新查看']])
})

test('a card that has just been paid for is spent after the one that is being asked for', async () => {
  const { cards, toast } = setUp(
    { outcome: 'rejected', reason: 'no_card' },
    { outcome: 'unlocked', ledgerId: 'l' },
  )
  await act(async () => {
    const tapped = cards.current.unlock('tapped', 'bazi')
    // Called before the first has settled, it has to queue: `no_card` goes to `tapped`, `unlocked`
    // to `paid`. The one toast is that of `paid`, as `needs_card` brings none.
    const paid = cards.current.unlock('paid', 'hepan')
    expect(await tapped).toMatchObject({ kind: 'needs_card' })
    expect(await paid).toMatchObject({ kind: 'opened', consumed: true })
  })
  expect(toast.mock.calls).toEqual([['报告解锁成功，消耗 1 张合盘卡']])
  expect(cards.current.busy).toBe(false)
})

test('a card whose answer got lost has opened the report, without a second one', async () => {
  const { cards, consume, toast } = setUp(new Error('offline'), {
    outcome: 'already_unlocked',
    ledgerId: 'l',
  })
  await act(async () =>
    expect(await cards.current.unlock('report', 'bazi')).toMatchObject({ kind: 'opened' }),
  )
  // Both requests belong to one `unlock`, the second being sent because the first failed. They
  // must be equal, key included.
  expect(consume.mock.calls[1]).toEqual(consume.mock.calls[0])
  expect(toast).not.toHaveBeenCalled()
})

test('a failed request is told and leaves the way free for the next try', async () => {
  const offline = new Error('offline')
  // The first unlock uses up both errors, as a failed request is sent twice; the third answer is
  // left for the next unlock.
  const { cards, toast } = setUp(offline, offline, { outcome: 'rejected', reason: 'no_card' })
  await act(async () => {
    expect(await cards.current.unlock('report', null)).toMatchObject({ kind: 'unknown' })
    expect(await cards.current.unlock('report', null)).toMatchObject({ kind: 'needs_card' })
  })
  expect(toast.mock.calls).toEqual([['暂时不可用，请稍后重试']])
})

test('a login that ends meanwhile is told once, and not by the unlock', async () => {
  const { cards, consume, toast } = setUp()
  consume.mockImplementation(async () => {
    // The session changes before the request fails, so `unlock` drops the failure and gives null
    // instead of an `unknown` view with its toast.
    useSessionStore.getState().clear()
    throw new Error('401')
  })
  await act(async () => expect(await cards.current.unlock('report', 'bazi')).toBeNull())
  expect(toast).not.toHaveBeenCalled()
})

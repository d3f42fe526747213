/*
 * Checks the rules of an unlock as plain functions: how long its key may be, which view an answer
 * turns into, and when asking again ends. Nothing is mocked, since the results depend on the
 * arguments and on constants alone.
 */
import { expect, test } from 'vitest'
import type { ReportCardUnlockOutcome } from '@/api/commerce/parseReportCardUnlock.ts'
import { unlockIdempotencyKey, unlockOutcomeView, unlockPendingDecision } from './unlockOutcome.ts'

test('a key names its report whole, or is refused', () => {
  // The prefix takes 7 of the 64 characters, which leaves 57 for the id; one more makes 65 and
  // throws.
  expect(unlockIdempotencyKey('r'.repeat(57))).toBe(`unlock:${'r'.repeat(57)}`)
  expect(() => unlockIdempotencyKey('r'.repeat(58))).toThrow('unlock idempotency key too long (65 > 64)')
})

test.each<{ response?: ReportCardUnlockOutcome; kind: string; consumed?: boolean; toast?: string }>([
  {
    response: { outcome: 'unlocked', ledgerId: 'l' },
    kind: 'opened',
    consumed: true,
    toast: '报告解锁成功，消耗 1 张合盘卡',
  },
  { response: { outcome: 'already_unlocked', ledgerId: 'l' }, kind: 'opened', consumed: false },
  { response: { outcome: 'unlocking' }, kind: 'pending', toast: '正在解锁，稍候刷新' },
  { response: { outcome: 'rejected', reason: 'no_card' }, kind: 'needs_card' },
  {
    response: { outcome: 'rejected', reason: 'inventory_unavailable' },
    kind: 'retryable',
    toast: '暂时不可用，请稍后重试',
  },
  { response: { outcome: 'rejected', reason: 'not_owner' }, kind: 'denied', toast: '无法解锁这份报告' },
  { response: undefined, kind: 'unknown', toast: '暂时不可用，请稍后重试' },
])('$response.outcome $response.reason reads $kind', ({ response, ...view }) => {
  // `toEqual` fails on a toast that the row doesn't list, so a row without `toast` also asserts
  // that the user is told nothing.
  expect(unlockOutcomeView(response, 'hepan')).toEqual(view)
})

test('a report of unknown type costs simply a card', () => {
  const { toast } = unlockOutcomeView({ outcome: 'unlocked', ledgerId: 'l' })
  expect(toast).toBe('报告解锁成功，消耗 1 张报告卡')
})

test('a pending unlock is asked for three times', () => {
  expect([1, 2, 3].map(attempt => unlockPendingDecision(attempt).retry)).toEqual([true, true, false])
  expect(unlockPendingDecision(3).toast).toBe('正在解锁，稍后刷新查看')
})

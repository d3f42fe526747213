/*
 * Checks the stage rules as a table: each event is applied to every stage, and one string shows
 * all the outcomes. A second test does the same for the step taken when no answer comes.
 */
import { expect, test } from 'vitest'
import {
  type CashierEvent,
  type CashierStage,
  reduceCashierStage,
  stallCashierStage,
} from './cashierStage.ts'

/**
 * The order sets the columns of the rows below, so a stage added or moved here shifts each of
 * them.
 */
const STAGES: CashierStage[] = ['method', 'waiting', 'confirming', 'success', 'fail', 'cancelled', 'manual']
const result = (status: 'success' | 'fail' | 'pending' | 'cancel' | 'redirect') =>
  ({ type: 'result', status }) as const

/** Where each stage goes; "·" stays. */
test.each<[CashierEvent, string]>([
  [{ type: 'pay' }, 'waiting · · · · · ·'],
  [result('success'), '· success success · · success success'],
  [result('fail'), '· fail fail · · fail fail'],
  [result('pending'), '· confirming · · · · ·'],
  [result('cancel'), '· cancelled cancelled · · · ·'],
  [result('redirect'), '· · · · · · ·'],
  [{ type: 'awaiting_confirmation' }, '· confirming · · · · ·'],
  [{ type: 'accepted' }, '· manual manual · · manual ·'],
  [{ type: 'error' }, '· fail fail · · · ·'],
  [{ type: 'retry' }, '· · · · method method ·'],
])('%o', (event, row) => {
  // Each stage is tried on its own; nothing carries over from one column to the next.
  const next = STAGES.map(stage => reduceCashierStage(stage, event))
  expect(next.map((stage, index) => (stage === STAGES[index] ? '·' : stage)).join(' ')).toBe(row)
})

test('a payment without an answer moves on by itself', () => {
  // Same order as STAGES: only the second and third entries differ from it.
  expect(STAGES.map(stallCashierStage)).toEqual([
    'method',
    'confirming',
    'manual',
    'success',
    'fail',
    'cancelled',
    'manual',
  ])
})

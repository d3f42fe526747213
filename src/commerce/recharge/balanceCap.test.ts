/*
 * Checks that the balance is summed across differently written amounts, compared with the cap
 * without rounding, and named in the message in readable form.
 */
import { expect, test } from 'vitest'
import { balanceCapText, isOverBalanceCap } from './balanceCap.ts'

/**
 * A number, a grouped text and plain digits together make 600,000 + 200,000 + 300,000 = 1,100,000,
 * so the cap of 1100000 is met exactly and not exceeded.
 */
const account = { balanceCredits: 600_000, expiringCredits: '200,000', subscriptionCredits: '300000' }

test.each([
  { name: 'more than the cap', cap: '1000000', isOver: true },
  { name: 'exactly the cap', cap: '1100000', isOver: false },
  { name: 'no valid cap', cap: '0100', isOver: false },
  { name: 'no cap', cap: undefined, isOver: false },
])('who holds $name is over it: $isOver', ({ cap, isOver }) => {
  expect(isOverBalanceCap(account, cap)).toBe(isOver)
})

test('amounts that no number holds are compared to the last digit', () => {
  // Far above 2^53. As plain numbers this balance and the cap one below it would round to the same
  // value, and the first check would fail.
  const balance = '90071992547409930001'
  expect(isOverBalanceCap({ balance }, '90071992547409930000')).toBe(true)
  expect(isOverBalanceCap({ balance }, balance)).toBe(false)
  expect(isOverBalanceCap(null, '1')).toBe(false)
})

test('the cap is written as people say it', () => {
  expect(balanceCapText('1000000')).toBe('积分余额已超 100 万，暂不能购买')
  expect(balanceCapText('12345')).toBe('积分余额已超 12,345，暂不能购买')
})

/*
 * Pins how parseCreditsSummary reads odd totals: leading zeros go, while signs, fractions, empty
 * text and missing values become "0".
 */
import { expect, test } from 'vitest'
import { parseCreditsSummary } from './parseCredits.ts'

test.each([
  ['0012000', '12000'],
  [1500, '1500'],
  ['-300', '0'],
  ['1500.5', '0'],
  ['', '0'],
  [undefined, '0'],
])('the server’s %j are %s credits', (totalCredits, credits) => {
  const { nonSubscription } = parseCreditsSummary({ nonSubscription: { totalCredits } })
  expect(nonSubscription?.totalCredits).toBe(credits)
})

/*
 * Checks readLoginLink alone: which page a redirect leads to, and how the invitation and the
 * opt-out are read from loosely written parameters.
 */
import { expect, test } from 'vitest'
import { HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { readLoginLink } from './loginLink.ts'

// The first row must keep its %26: decoded, the query value "a&b" would fall apart into two
// parameters. A broken escape leads to the home page instead of throwing.
test.each([
  ['/pages/chat/index?q=a%26b', '/pages/chat/index?q=a%26b'],
  ['%2Fpages%2Fchat%2Findex', '/pages/chat/index'],
  ['/pages/onboarding/index', '/pages/onboarding/index'],
  ['/pages/login/index', HOME_PAGE_PATH],
  ['https://evil.example/pages/chat/index', HOME_PAGE_PATH],
  ['%E0%A4%A', HOME_PAGE_PATH],
  ['', HOME_PAGE_PATH],
])('after the login %j leads to %s', (redirect, page) => {
  expect(readLoginLink({ redirect }).redirect).toBe(page)
})

test('the invitation comes from the link’s code, else from its scene', () => {
  expect(readLoginLink({ inviteCode: ' A1 ', scene: 'B2' }).inviteCode).toBe('A1')
  // %32 is the digit 2, so the scene reads "B22".
  expect(readLoginLink({ scene: 'B%322' }).inviteCode).toBe('B22')
  expect(readLoginLink({ scene: 'B%' }).inviteCode).toBe('B%')
  expect(readLoginLink({ referralOptOut: 'TRUE' }).referralOptOut).toBe(true)
  expect(readLoginLink({ referralOptOut: 'no' }).referralOptOut).toBe(false)
})

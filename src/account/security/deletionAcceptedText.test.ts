/*
 * Checks that the accepted text names the day in the user's time zone: 16:00 UTC on January 31 is
 * already midnight of February 1 in Shanghai, eight hours ahead.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { deletionAcceptedText } from './deletionAcceptedText.ts'

afterEach(() => void vi.unstubAllEnvs())

test.each([
  { zone: 'Asia/Shanghai', date: '2月1日' },
  { zone: 'UTC', date: '1月31日' },
])('the deletion date is that of $zone', ({ zone, date }) => {
  vi.stubEnv('TZ', zone)
  expect(deletionAcceptedText('2026-01-31T16:00:00Z')).toBe(`已受理，${date}生效，期间重新登录即可撤销`)
})

/*
 * Checks that the deletion date follows the user's time zone, with an instant that falls on
 * different days in Shanghai and UTC.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { formatDeletionDate } from './useAccountDeletion.ts'

afterEach(() => void vi.unstubAllEnvs())

test.each([
  { zone: 'Asia/Shanghai', date: '2月1日' },
  { zone: 'UTC', date: '1月31日' },
])('the deletion date is that of $zone', ({ zone, date }) => {
  vi.stubEnv('TZ', zone)
  expect(formatDeletionDate('2026-01-31T16:00:00Z')).toBe(date)
})

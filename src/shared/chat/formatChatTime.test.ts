/*
 * Compares labels from today back to last year with one fixed present.
 */
import { expect, test } from 'vitest'
import { formatChatTime } from './formatChatTime.ts'

/**
 * A date and time without an offset is read as local time, which is also what the labels show.
 */
const at = (text: string) => new Date(text).getTime()

// 2026-03-04 is a Wednesday.
test.each([
  ['2026-03-04T00:05', '凌晨 0:05'],
  ['2026-03-04T12:30', '中午 12:30'],
  ['2026-03-04T23:59', '晚上 11:59'],
  ['2026-03-03T13:05', '昨天 下午 1:05'],
  ['2026-03-01T07:00', '星期日 早上 7:00'],
  ['2026-02-25T09:03', '2月25日 09:03'],
  ['2025-12-31T18:00', '2025年12月31日 18:00'],
])('%s reads %s', (time, label) => {
  expect(formatChatTime(at(time), at('2026-03-04T10:00'))).toBe(label)
})

// @vitest-environment node
import { expect, test } from 'vitest'
import { createSelf } from '../samples/people.ts'
import { goodDays } from './goodDays.ts'

test('recommends no day that clashes with the person, and gives good hours', () => {
  const { recs, sx, scan, empty } = goodDays({
    event: '搬家',
    from: '2026-03-10',
    days: 30,
    subject: createSelf('林见山'),
  })
  // The horse is branch 6, so its clash is branch 0, 子. The first twelve days, which scan holds,
  // contain each branch once, so a 子 day is certain to be found.
  expect(sx).toBe('马')
  expect(empty).toBe(false)
  expect(recs.every(day => !day.gz.endsWith('子') && day.hours.length > 0)).toBe(true)
  expect(scan.find(day => day.gz.endsWith('子'))?.verdict).toBe('放')
})

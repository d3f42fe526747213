/*
 * Checks how a cast chart is read from a ritual's answers: the order and elements of the pillars,
 * the choice of the leading element, and the input that yields null.
 */
import { expect, test } from 'vitest'
import { chartFromRitual } from './chartFromRitual.ts'

/**
 * The branch has a default because the element is taken from the stem alone.
 */
const pillar = (gan: string, zhi = '子') => ({ gan, zhi })
const chart = (fields: object = {}) => ({
  year: pillar('癸'),
  month: pillar('丁'),
  day: pillar('甲'),
  time: pillar('壬'),
  ...fields,
})
const read = (fields?: object) => chartFromRitual({ persist_artifact: { chart: chart(fields) } })

test('the pillars stand in their order, the day being the person', () => {
  const cast = read({ year: { ...pillar('癸'), ganZhi: '癸子' } })
  expect(cast?.pillars.map(({ ganZhi, wx, me }) => [ganZhi, wx, me])).toEqual([
    ['癸子', '水', false],
    ['丁子', '火', false],
    ['甲子', '木', true],
    ['壬子', '水', false],
  ])
  expect(cast).toMatchObject({ dayGan: '甲', dayWx: '木', toneWx: '木' })
})

// In the first case 火 and 金 both have 3, and 火 stands earlier in the order. In the second '3' is
// text and not a number, so the element of 庚 decides, although the day pillar's stem is 甲.
test.each([
  {
    name: 'of two equals the earlier one counts',
    fields: { wuxingCount: { huo: 3, jin: 3, mu: 1 } },
    tone: '火',
  },
  {
    name: 'counts that are none leave the day master',
    fields: { dayMaster: '庚', wuxingCount: { huo: '3' } },
    tone: '金',
  },
])('$name', ({ fields, tone }) => {
  expect(read(fields)?.toneWx).toBe(tone)
})

// 木 is an element and not a stem, the month lacks its branch, and an array is no chart.
test('a pillar that nobody can read makes no chart', () => {
  expect(read({ time: pillar('木') })).toBeNull()
  expect(read({ month: { gan: '丁' } })).toBeNull()
  expect(chartFromRitual({ compute_chart: { chart: [] } })).toBeNull()
})

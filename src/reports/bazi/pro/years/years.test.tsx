/*
 * Tests the years section against the sample chart, whose luck periods run from 1996 to 2075. The
 * cards and the table are rendered and compared by their text, while the trend line is checked on
 * the SVG that its background function returns. Expected ages and pairs therefore depend on the
 * sample's first luck year and age.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { identityColorRemap } from '@/reports/kit/colorText.ts'
import type { FlowYearNote } from '../../data/MingshuReportData.ts'
import { sampleMingshuReport } from '../../sample/sampleMingshuReport.ts'
import { LuckPeriodTable } from './LuckPeriodTable.tsx'
import { YearlyKeyPoints } from './YearlyKeyPoints.tsx'
import { yearlyTrendBackground } from './yearlyTrend.ts'

afterEach(cleanup)

const { richChart: chart, report } = sampleMingshuReport
const note = (year: number, ...tags: string[]): FlowYearNote => ({ year, tone: 'good', tags, note: '' })

/**
 * textContent joins all pieces without gaps, so the trend's year labels run together ahead of the
 * cards.
 */
function textOfYears(liuNianNotes: FlowYearNote[], todayYear?: number) {
  const points = <YearlyKeyPoints chart={chart} report={{ ...report, liuNianNotes }} todayYear={todayYear} />
  return render(points).container.textContent
}

test('key years stand in order; the current one says so in its corner', () => {
  // The notes are given in reverse to show the sorting. The current card has no tag and reads 今年
  // before its label; the other has its tag after the label.
  expect(textOfYears([note(2029, '收成'), note(2026)], 2026)).toBe(
    [
      ...['你现行大运 丁亥（36–45岁）,正是当前这十年——务必看清。', '20262029'],
      ...['202636岁丙午今年吉', '202939岁己酉吉收成'],
    ].join(''),
  )
})

test('a year beyond the luck periods has no card, but its place in the trend', () => {
  expect(textOfYears([note(2026), note(2099)])).toBe('20262099202636岁丙午吉')
  // A single year draws no strip, so its number appears only once, on the card.
  expect(textOfYears([note(2026)])).toBe('202636岁丙午吉')
  expect(textOfYears([note(2098), note(2099)])).toBe('')
})

test('the line of the trend falls with harder years, and its shade ends at one level', () => {
  const image = yearlyTrendBackground([{ tone: 'good' }, { tone: 'bad' }], identityColorRemap)
  // The image is a percent-encoded data URI, so it is decoded before its markup is compared.
  const svg = decodeURIComponent(image)
  expect(svg).toContain('points="8.0,16.0 92.0,76.0"')
  // The shade starts at the first point, follows the line and then drops to 92 at both ends.
  expect(svg).toContain('d="M8.0,16 L8.0,16.0 L92.0,76.0 L92.0,92 L8.0,92 Z"')
})

test.each([
  { todayYear: 2026, current: '36–45丁亥' },
  { todayYear: 2036, current: '46–55戊子' },
  { todayYear: undefined, current: undefined },
])('the luck period of $todayYear is marked', ({ todayYear, current }) => {
  render(<LuckPeriodTable chart={chart} report={{ ...report, daYunNotes: [] }} todayYear={todayYear} />)
  const marked = screen.queryAllByRole('row', { name: /现行此运/ }).map(({ textContent }) => textContent)
  // Without period notes the last cell holds only the wide space and the mark. For 2036 the fifth
  // period applies: 1996 + 40 begins it, at age 6 + 40 = 46.
  expect(marked).toEqual(current ? [`${current}\u3000· 现行此运`] : [])
})

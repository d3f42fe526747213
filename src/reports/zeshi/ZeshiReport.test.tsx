import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { ZeshiReport } from './ZeshiReport.tsx'
import { readZeshiResult, zeshiReportFromArtifact } from './ZeshiReportData.ts'
import { zeshiReportKind } from './zeshiReportKind.ts'
import { zeshiBestLine, zeshiWindowLabel } from './zeshiTexts.ts'

const DAY = { date: '2026-03-05', gz: '甲子', lunar: '正月十七', book: '宜早', level: '上吉', badge: '成日' }
const RESULT = {
  evKey: '搬家',
  evWord: '移徙',
  win: { from: '2026-03-01', to: '2026-03-14', days: 14 },
  gran: 'hour',
  hasBirth: false,
  sx: null,
  empty: false,
  strict: true,
  dali: [{ line: '大利月在三月', inWindow: true }],
  monthTaboo: [],
  scan: [],
  recs: [{ ...DAY, hours: [{ hourZhi: '巳', time: '09:00–11:00', god: '青龙' }], half: '上午' }],
  avoid: [{ date: '2026-03-09', gz: '戊辰', line: '月破' }],
}

type Changes = Record<string, unknown>
const resultWith = (changes: Changes) => {
  const result = readZeshiResult({ ...RESULT, ...changes })
  if (!result) throw new Error('The test needs a whole result')
  return result
}
const textOf = (changes: Changes, more: Partial<Parameters<typeof ZeshiReport>[0]> = {}) =>
  render(<ZeshiReport rz={resultWith(changes)} narrative="" {...more} />).container.textContent

afterEach(cleanup)

const CANDIDATE = {
  date: '2026-03-08',
  line: '甲',
  line2: '乙',
  level: '平',
  hourName: '巳时',
  halfName: '上午',
}

test.each([
  {
    what: 'hours for a matter that asks for them',
    changes: {},
    has: [
      '圈出的日子与吉时',
      '巳时 09:00–11:00 · 青龙',
      '大利月在三月。',
      '这类事传统上讲究时辰。',
      '3/9戊辰日 · 月破',
    ],
    lacks: ['上午', '补全生辰', '你问的那天', '扩大时间窗再看'],
  },
  { what: 'half a day', changes: { gran: 'half' }, has: ['圈出的日子与吉时', '上午'], lacks: ['巳时'] },
  { what: 'whole days', changes: { gran: 'day' }, has: ['圈出的日子'], lacks: ['与吉时', '上午', '巳时'] },
  {
    what: 'no day',
    changes: { empty: true, outside: { line: '再等等' } },
    has: ['这一段，缓一缓', '没有特别合适的日子', '再等等'],
    lacks: ['大利月', '正月十七', '讲究时辰', '避开', '扩大时间窗再看'],
  },
  {
    what: 'a matter that the almanac lacks',
    changes: { generic: true, genericNote: '办事' },
    has: ['老黄历没这项，按通用吉日看。（按“办事”理解）'],
    lacks: ['书面对'],
  },
  {
    what: 'the day that was asked about',
    changes: { cand: CANDIDATE },
    has: ['候选：3月8日 巳时', '周日 · —日', '历书候选日', '甲。乙。'],
    lacks: ['上午'],
  },
  { what: 'a person without an animal', changes: { hasBirth: true }, has: ['· 属—'], lacks: ['按通书'] },
])('the report shows $what', ({ changes, has, lacks }) => {
  const text = textOf(changes)
  expect(has.filter(part => !text?.includes(part))).toEqual([])
  expect(lacks.filter(part => text?.includes(part))).toEqual([])
})

test('birth data and a wider window are offered where the page can help', () => {
  const [onFixBirth, onWiden] = [vi.fn(), vi.fn()]
  textOf({}, { onFixBirth })
  fireEvent.click(screen.getByText(/补全生辰/))
  expect(onFixBirth).toHaveBeenCalledOnce()
  cleanup()
  textOf({ empty: true }, { onWiden })
  fireEvent.click(screen.getByText('扩大时间窗再看'))
  expect(onWiden).toHaveBeenCalledOnce()
})

test('words that are being rewritten give way to a note', () => {
  const text = textOf({}, { narrative: '旧文', narrativePending: true })
  expect([text?.includes('老师正在重写…'), text?.includes('旧文')]).toEqual([true, false])
})

test('broken entries neither close the page nor show', () => {
  const text = textOf({
    recs: [null, { date: '2026-02-30', hours: '巳' }],
    avoid: 'none',
    dali: [{}],
    cand: { date: 7 },
  })
  expect(text).toContain('2026-02-30周—')
  expect(() => zeshiReportFromArtifact({ body: {} } as ReportArtifact)).toThrow('择时报告内容不完整')
})

test('a shared report tells its level and window', () => {
  const cover = (changes: Changes) =>
    zeshiReportKind.sharing?.coverModel(
      { rz: resultWith(changes), narrative: '', sourceArtifactId: null },
      {},
    )
  expect(cover({})).toMatchObject({ zeshiLevel: '上吉', zeshiWindow: '3月1日—3月14日' })
  expect(cover({ recs: [], cand: CANDIDATE })).toMatchObject({ zeshiLevel: '平' })
  expect(zeshiWindowLabel({ win: { from: '2026-02-30', to: '2026-03-14', days: 14 } })).toBe('14天内')
  expect(
    zeshiBestLine([
      { line: '一', inWindow: false },
      { line: ' 二 ', inWindow: true },
    ]),
  ).toBe('二')
})

/*
 * Pins down the figures and words of the elements section: where the strength gauge puts its mark
 * and which label it shows, what a deferred strength says, how high the five bars stand and how
 * the useful and harmful elements are headed. The gauge cases call dayMasterStrength directly,
 * while the bars and the panel are rendered and read back from the DOM.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { StrengthAssessment } from '../../data/MingshuReportData.ts'
import { sampleMingshuReport as sample } from '../../sample/sampleMingshuReport.ts'
import { dayMasterStrength } from './dayMasterStrength.ts'
import { WuxingBars } from './WuxingBars.tsx'
import { YongJiPanel } from './YongJiPanel.tsx'

afterEach(cleanup)

test.each<{ name: string; strength?: Partial<StrengthAssessment>; position: number; label?: string }>([
  { name: 'a verdict makes the score a place', strength: { verdict: 'qiang', score: 70 }, position: 70 },
  { name: 'without one it is a balance', strength: { score: 30 }, position: 65 },
  { name: 'an even balance', strength: { score: 0 }, position: 50 },
  { name: 'the mark never leaves the bar', strength: { score: -100 }, position: 2 },
  { name: 'no score', strength: { verdict: 'ruo' }, position: 50 },
  {
    name: 'left open',
    strength: { resolution: 'deferred', verdict: 'ruo', score: 10 },
    position: 50,
    label: '偏弱',
  },
  { name: 'never weighed', position: 50, label: '偏弱' },
])('gauge: $name', ({ strength, position, label = '身强' }) => {
  // A row without a strength keeps undefined here, which is the chart that was never weighed. The
  // defaults describe a settled strength with an empty verdict, so a row that gives only a score
  // takes the balance path: 30 gives 50 + 30 / 2 = 65, and -100 gives 0, which is raised to 2.
  const wangShuai = strength && {
    resolution: 'engine',
    verdict: '',
    tierZh: '身强',
    deferReason: '',
    ...strength,
  }
  // The reading says 偏弱 while the chart's tier says 身强, so the label shows which of the two was
  // used.
  expect(dayMasterStrength({ wangShuai }, { verdict: '偏弱', reason: '' })).toMatchObject({ position, label })
})

test('a strength that was left open says why, where that is known', () => {
  const noteFor = (deferReason: string) => {
    const wangShuai = { resolution: 'deferred', verdict: '', deferReason }
    return dayMasterStrength({ wangShuai }, { verdict: '', reason: '' }).deferredNote
  }
  // An empty reason leaves out the brackets as well, not only the words between them.
  expect(['月令不明', ''].map(noteFor)).toEqual(['旺衰存疑(月令不明)', '旺衰存疑'])
})

test('bars are as high as their share of the largest; none disappears', () => {
  const heightsOf = (wuxingCount: typeof sample.richChart.wuxingCount) => {
    const { container } = render(<WuxingBars chart={{ ...sample.richChart, wuxingCount }} />)
    return [...container.querySelectorAll<HTMLElement>('[style*="height"]')].map(({ style }) => style.height)
  }
  // The sample's largest count is 4, so counts of 1, 2, 2, 4 and 3 become these shares.
  expect(heightsOf(sample.richChart.wuxingCount)).toEqual(['25%', '50%', '50%', '100%', '75%'])
  // A largest count of 0.5 gives 50% and not 100%, so the scale doesn't shrink below 1; a count of
  // zero still gets 6%.
  expect(heightsOf({ jin: 0, mu: 0, shui: 0, huo: 0, tu: 0.5 })).toEqual(['6%', '6%', '6%', '6%', '50%'])
})

test('useful and harmful elements are numbered beyond the words for it', () => {
  const notes = (count: number) => Array.from({ length: count }, () => ({ element: '壬水', note: '' }))
  const panel = (yongShen: number, jiShen: number) => (
    <YongJiPanel
      report={{ ...sample.report, yongJi: { yongShen: notes(yongShen), jiShen: notes(jiShen) } }}
    />
  )
  const { container, rerender } = render(panel(6, 6))
  const ordinals = screen.getAllByRole('heading', { level: 4 }).map(({ textContent }) => textContent)
  // With six of each, places 4 and 5 hold the last useful elements and place 6 the first harmful
  // one. The words reach to five, after which digits take over.
  expect(ordinals.slice(4, 7)).toEqual(['第五用神', '第6用神', '忌神 · 首防'])
  expect(ordinals.at(-1)).toBe('忌神 · 6防')
  rerender(panel(0, 0))
  expect(container.textContent).toBe('用神—忌神—')
})

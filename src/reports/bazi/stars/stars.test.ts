/*
 * Tests how stars are gathered from the pillars, classed, counted and ranked by rarity. Most cases
 * go through rank, which runs the counting and the ranking in sequence and turns each result into
 * one short text. The expected percentages come from the rarity table, so a change there changes
 * them too.
 */
import { expect, test } from 'vitest'
import { sampleMingshuReport } from '../sample/sampleMingshuReport.ts'
import { countShensha, formatRarityPercent, shenshaRarityList } from './rankStars.ts'
import { classifyShensha } from './starClass.ts'

const NO_STARS = { year: [], month: [], day: [], time: [] }

/**
 * The sample's pillars have no stars of their own, so the ones passed in are what gets counted. A
 * count shows only above one, a percentage only where the rarity is known.
 */
function rank(byPillar: Partial<Record<keyof typeof NO_STARS, string[]>>) {
  const { richChart } = sampleMingshuReport
  return shenshaRarityList(countShensha(richChart, { ...NO_STARS, ...byPillar })).map(
    ({ name, count, pctText = '' }) => [name, count > 1 && `×${count}`, pctText].filter(Boolean).join(' '),
  )
}

// Three 华盖, one with a stray space, become ×2 because the count is capped at the number of shares
// in the table. Equal shares keep the class order, as the sort is stable. 红艳 precedes 咸池 for that
// reason: it is neutral, since only 红艳煞 is listed as bad. In 天乙贵人×2 the ending is dropped for the
// lookup but kept in the name.
test.each([
  { name: 'no stars give no list', stars: {}, list: [] },
  {
    name: 'a star counts only as often as the table tells it apart',
    stars: { year: ['华盖'], month: [' 华盖'], day: ['华盖'] },
    list: ['华盖 ×2 2.3%'],
  },
  {
    name: 'the rarest star comes first, though it is an unlucky one',
    stars: { year: ['飞刃', '天乙贵人'], month: ['飞刃'], day: ['飞刃'], time: ['飞刃'] },
    list: ['飞刃 ×4 <0.1%', '天乙贵人 68%'],
  },
  {
    name: 'equally rare stars stand in the order of their class',
    stars: { year: ['孤辰'], time: ['天医'] },
    list: ['天医 23%', '孤辰 23%'],
  },
  {
    name: 'a second decimal that nobody sees keeps the order',
    stars: { year: ['亡神', '桃花', '劫煞'] },
    list: ['劫煞 38%', '桃花 38%', '亡神 38%'],
  },
  {
    name: 'stars of unknown rarity come last',
    stars: { year: ['咸池', '红艳'], day: ['天乙贵人×2'] },
    list: ['天乙贵人×2 68%', '红艳', '咸池'],
  },
])('$name', ({ stars, list }) => {
  expect(rank(stars)).toEqual(list)
})

test('a pillar with stars of its own ignores those of the reading', () => {
  const { richChart: chart } = sampleMingshuReport
  // A copy, so the sample shared with other tests stays as it was.
  const withOwn = { ...chart, year: { ...chart.year, shenSha: ['天喜'] } }
  const counted = countShensha(withOwn, { ...NO_STARS, year: ['红鸾'], day: ['将星'] })
  expect(counted.map(({ name }) => name)).toEqual(['天喜', '将星'])
})

test('a star that no list knows is told by its name', () => {
  const stars = ['天乙贵人', '八专日', '玉堂贵人', '血光煞', '金德', '魁罡日']
  expect(stars.map(classifyShensha)).toEqual(['ji', 'xiong', 'ji', 'xiong', 'ji', 'neutral'])
})

test('percentages round on the value as it is stored', () => {
  // 0.25 is stored exactly and rounds up to 0.3, while 0.35 is stored slightly below its value and
  // gives 0.3, not 0.4.
  expect([24.5, 12.49, 2, 0.98, 0.25, 0.35, 0.077, 0].map(formatRarityPercent)).toEqual([
    ...['25%', '12%', '2.0%', '1.0%', '0.3%', '0.3%', '<0.1%', '<0.1%'],
  ])
})

/*
 * Feeds the parsers of the home cards whole, damaged and absurd bodies. The fixtures at the top
 * are valid as they stand, and the tests spread them with a field broken, so that a null in the
 * result can be traced to that field. The question is mostly how far a fault reaches: one entry,
 * one part of a card, or the whole card.
 */
import { expect, test } from 'vitest'
import { parseHomeCast } from './parseHomeCast.ts'
import { parseHomeDailyGrowth } from './parseHomeDailyGrowth.ts'
import { parseHomeDailyKeywords } from './parseHomeDailyKeywords.ts'
import { parseHomeSanjie } from './parseHomeSanjie.ts'
import { parseHomeTopicRecall } from './parseHomeTopicRecall.ts'

const pillar = { gan: '甲', zhi: '子' }
/**
 * Lacks `birthHour`, which must come back as null; the `birthMinute` of 0 shows that zero isn't
 * taken for missing.
 */
const chart = {
  year: pillar,
  month: pillar,
  day: pillar,
  time: pillar,
  solarDate: '1990-07-10',
  lunarDate: '五月十八',
  birthMinute: 0,
}
const scroll = { benKey: '乾', gender: 'male', name: '陈明', age: 35 }
const cast = { dayPillar: { day: pillar, gender: 'male' }, chart, nameScroll: scroll }
const article = {
  id: 'g1',
  productionLine: 'p',
  angle: 'a',
  title: 't',
  body: '',
  sourceTitle: 's',
  sourceUrl: 'u',
  sourceExcerpt: 'e',
}
const fortunes = { wealth: '财', health: '康', career: '业' }

test('no parser throws, whatever the server answers', () => {
  // The last bodies have a familiar field with the wrong content, so they get past the first check
  // and fail at a deeper one.
  for (const body of [undefined, null, 'text', 3, [], {}, { items: 1 }, { topic: [] }, { dayPillar: {} }]) {
    expect(parseHomeDailyKeywords(body)).toEqual({ keywords: [], dressing: null, topic: null })
    expect(parseHomeTopicRecall(body)).toEqual({ topic: null })
    expect(parseHomeDailyGrowth(body)).toEqual({ localDate: '', items: [] })
    expect(parseHomeCast(body)).toBeNull()
    expect(parseHomeSanjie(body)).toBeNull()
  }
})

test('keywords keep their texts, and advice that lacks a half goes', () => {
  const dressing = { clothing: ['青'], accessory: ['玉'] }
  // The number 1 is filtered out, and a topic with a tag but no title becomes null without harming
  // the keywords.
  expect(parseHomeDailyKeywords({ keywords: ['静', 1, ''], dressing, topic: { tag: 'a' } })).toEqual({
    keywords: ['静', ''],
    dressing,
    topic: null,
  })
  // Without a `keywords` array nothing else is read, so even whole advice is lost. The next check
  // supplies the array; there the clothing list is empty once its 1 is filtered out.
  expect(parseHomeDailyKeywords({ dressing }).dressing).toBeNull()
  expect(
    parseHomeDailyKeywords({ keywords: [], dressing: { ...dressing, clothing: [1] } }).dressing,
  ).toBeNull()
})

test('a recalled topic needs words; its other fields may be missing', () => {
  expect(parseHomeTopicRecall({ topic: { topicText: '  ' } }).topic).toBeNull()
  // The leading space stays: the text is tested for words but not trimmed. A numeric `sourceRef`
  // becomes null, not '12'.
  expect(parseHomeTopicRecall({ topic: { topicText: ' 换工作', sourceRef: 12 } }).topic).toEqual({
    topicText: ' 换工作',
    sourceRef: null,
    lastActiveAt: '',
  })
})

test('broken articles are left out, the others keep their order', () => {
  // The first and third are broken. The extra field `more` of the last does no harm and isn't
  // copied.
  const items = [{ ...article, id: '' }, article, { ...article, title: 1 }, { ...article, id: 'g2', more: 1 }]
  expect(parseHomeDailyGrowth({ localDate: '2026-01-01', items })).toEqual({
    localDate: '2026-01-01',
    items: [article, { ...article, id: 'g2' }],
  })
})

test('the identity card stands without its chart or its scroll, not without its day', () => {
  expect(parseHomeCast(cast)).toEqual({ ...cast, chart: { ...chart, birthHour: null } })
  // One missing pillar costs the whole chart, but not the card.
  expect(parseHomeCast({ ...cast, chart: { ...chart, time: null } })?.chart).toBeNull()
  // An age in the form of text isn't converted, and costs the scroll.
  expect(parseHomeCast({ ...cast, nameScroll: { ...scroll, age: '35' } })?.nameScroll).toBeNull()
  expect(parseHomeCast({ ...cast, dayPillar: { day: pillar, gender: 'unknown' } })).toBeNull()
})

test('fortunes are complete, still being written, or absent', () => {
  expect(parseHomeSanjie({ status: 'generating' })).toEqual({ status: 'generating' })
  expect(parseHomeSanjie({ ...fortunes, wealth: '' })).toBeNull()
  expect(parseHomeSanjie({ ...fortunes, periodLabel: { ganZhi: '' } })).toEqual({
    status: 'ready',
    ...fortunes,
  })
  // No segment holds any text, so the range itself becomes the only one.
  const periodLabel = { ganZhi: '丙午', range: '2026', rangeSegments: [''] }
  expect(parseHomeSanjie({ ...fortunes, periodLabel })).toMatchObject({
    periodLabel: { ganZhi: '丙午', range: '2026', rangeSegments: ['2026'] },
  })
})

/*
 * Checks `growthFeed` as a pure function: how articles get label and colours, and when the
 * built-in ones replace them.
 */
import { expect, test } from 'vitest'
import type { HomeGrowthItem } from '@/api/home/parseHomeDailyGrowth.ts'
import { growthFeed } from './growthFeed.ts'

/**
 * The id repeats the line, and the source title carries spaces so that trimming shows in `meta`.
 */
const article = (productionLine: string): HomeGrowthItem => ({
  id: productionLine,
  productionLine,
  angle: '',
  title: '听完再答',
  body: '今天试一次。',
  sourceTitle: ' 论语 ',
  sourceUrl: '',
  sourceExcerpt: '',
})

test('articles take the colours of their line, also of one that this version doesn’t know', () => {
  // Every plain object inherits `toString`, so a bare lookup would find a function instead of the
  // fallback style.
  const { items } = growthFeed(
    { localDate: '', items: [article('relationships'), article('toString')] },
    false,
  )
  expect(items).toMatchObject([
    { sourceLabel: '关系', fg: 'var(--tile-emerald)', meta: '论语' },
    { sourceLabel: '塔维', fg: 'var(--tint-water-line)' },
  ])
})

test('the app’s own articles stand in for missing ones, but not while the server is still asked', () => {
  expect(growthFeed(undefined, true)).toEqual({ pending: true, items: [] })
  const none = growthFeed({ localDate: '', items: [] }, true)
  // Empty objects match whatever the item holds, but the array still has to have four entries.
  expect(none).toMatchObject({ pending: false, items: [{ title: '上善若水' }, {}, {}, {}] })
  expect(growthFeed(undefined, false)).toEqual(none)
})

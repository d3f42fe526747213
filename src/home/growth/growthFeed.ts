/*
 * Turns the server's daily articles, or the built-in samples, into one item shape that the cards
 * can draw without knowing where it came from. Server articles get their label and colours from a
 * table keyed by production line, samples from a table keyed by source. The choice between the
 * two, and the pending state, is made in `growthFeed` alone.
 */
import type { HomeDailyGrowth, HomeGrowthItem } from '@/api/home/parseHomeDailyGrowth.ts'
import { GROWTH_SAMPLE_ITEMS, type GrowthSample } from './growthSamples.ts'

/** One thing to read, as the pages draw it. */
export interface GrowthFeedItem {
  id: string
  /** Drawn downwards, one character a line. */
  sourceLabel: string
  bg: string
  fg: string
  title: string
  body: string
  meta: string
}

export interface GrowthFeed {
  pending: boolean
  items: GrowthFeedItem[]
}

const tint = (name: string, ink: string) => ({ bg: `var(--tint-${name})`, fg: `var(--${ink})` })
/**
 * `tile('teal')` gives `var(--tile-teal-bg)` behind `var(--tile-teal)`. A new name needs both
 * variables in the theme.
 */
const tile = (name: string) => ({ bg: `var(--tile-${name}-bg)`, fg: `var(--tile-${name})` })

const WATER = tint('water', 'tint-water-line')

const GROWTH_LINE_STYLES = {
  classic_wisdom: { sourceLabel: '经典', ...tile('crimson') },
  emotion_inner: { sourceLabel: '情绪', ...tile('teal') },
  relationships: { sourceLabel: '关系', ...tile('emerald') },
  family_intimacy: { sourceLabel: '家庭', ...tile('rose') },
  work_choices: { sourceLabel: '工作', ...tile('indigo') },
  habits_growth: { sourceLabel: '习惯', ...tile('grass') },
  solar_terms_life: { sourceLabel: '节气', ...tile('orange') },
  traditional_culture: { sourceLabel: '传统', ...tile('gold') },
  yixue_shushu: { sourceLabel: '易学', ...tile('wisteria') },
}

/**
 * Worn by articles whose production line has no entry above, so a new line on the server still
 * gets a label and colours.
 */
const GROWTH_FALLBACK_LINE = { sourceLabel: '塔维', ...WATER }

const GROWTH_SOURCE_STYLES = {
  daodejing: { sourceLabel: '道德经', ...WATER },
  liaoyu: { sourceLabel: '疗愈', ...tint('jade', 'jade') },
  jieqi: { sourceLabel: '节气', ...tint('ochre', 'tint-ochre-line') },
}

/** Where the server has nothing for today, the app's own few articles stand in. */
export function growthFeed(reply: HomeDailyGrowth | undefined, isLoading: boolean): GrowthFeed {
  if (reply && reply.items.length > 0)
    return { pending: false, items: reply.items.map(growthItemFromBackend) }
  // An empty reply is an answer too: it goes on to the samples even while loading. Without a
  // reply, the end of loading leads there as well, as after a failure.
  if (isLoading && !reply) return { pending: true, items: [] }
  return { pending: false, items: GROWTH_SAMPLE_ITEMS.map(growthItemFromSample) }
}

function growthItemFromBackend({
  id,
  productionLine,
  title,
  body,
  sourceTitle,
}: HomeGrowthItem): GrowthFeedItem {
  // The line is free text from the server. `hasOwn` keeps inherited names such as `toString` from
  // passing as styles, and makes the cast below hold.
  const line = Object.hasOwn(GROWTH_LINE_STYLES, productionLine)
    ? GROWTH_LINE_STYLES[productionLine as keyof typeof GROWTH_LINE_STYLES]
    : GROWTH_FALLBACK_LINE
  return { id, ...line, title, body, meta: sourceTitle.trim() }
}

/**
 * `source` is taken out so that it doesn't end up in the item. Its type admits just the keys of
 * the style table, so no fallback is needed.
 */
const growthItemFromSample = ({ source, ...text }: GrowthSample): GrowthFeedItem => ({
  ...text,
  ...GROWTH_SOURCE_STYLES[source],
})

/*
 * Reads the articles of the day, dropping broken ones and keeping the order of the rest.
 */
import { asPlainObject } from '@/shared/values.ts'

/**
 * Drives the item type, the check and the copy alike: a name added here makes articles without
 * that text disappear.
 */
const TEXT_FIELDS = [
  'id',
  'productionLine',
  'angle',
  'title',
  'body',
  'sourceTitle',
  'sourceUrl',
  'sourceExcerpt',
] as const

export type HomeGrowthItem = Record<(typeof TEXT_FIELDS)[number], string>

export interface HomeDailyGrowth {
  localDate: string
  items: HomeGrowthItem[]
}

export function parseHomeDailyGrowth(body: unknown): HomeDailyGrowth {
  const { localDate, items } = asPlainObject(body) ?? {}
  if (!Array.isArray(items)) return { localDate: '', items: [] }
  return {
    localDate: typeof localDate === 'string' ? localDate : '',
    items: items.map(parseItem).filter(item => item !== null),
  }
}

function parseItem(value: unknown): HomeGrowthItem | null {
  const fields = asPlainObject(value)
  if (!fields?.id || !TEXT_FIELDS.every(name => typeof fields[name] === 'string')) return null
  // Copies the listed fields only; the cast holds because the line above has checked each of them.
  return Object.fromEntries(TEXT_FIELDS.map(name => [name, fields[name]])) as HomeGrowthItem
}

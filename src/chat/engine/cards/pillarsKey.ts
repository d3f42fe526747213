import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'

/** Two charts of the same birth give the same key; null without any pillar. */
export function pillarsKey(chart: unknown): string | null {
  const fields = asPlainObject(chart)
  if (!fields) return null
  const pillars = ['year', 'month', 'day', 'time'].map(name => {
    const { gan, zhi } = asPlainObject(fields[name]) ?? {}
    return textOf(gan) + textOf(zhi)
  })
  return pillars.some(Boolean) ? [...pillars, textOf(fields.dayMaster)].join('-') : null
}

/*
 * Reads the keywords of the day with their advice on dressing and a topic. The keyword list
 * decides: without an array the whole answer counts as empty, while a bad dressing or topic only
 * turns null.
 */
import { textsOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'

export interface HomeDailyKeywords {
  keywords: string[]
  dressing: { clothing: string[]; accessory: string[] } | null
  topic: { tag: string; title: string } | null
}

export function parseHomeDailyKeywords(body: unknown): HomeDailyKeywords {
  const fields = asPlainObject(body)
  if (!Array.isArray(fields?.keywords)) return { keywords: [], dressing: null, topic: null }
  return {
    keywords: textsOf(fields.keywords),
    dressing: parseDressing(fields.dressing),
    topic: parseTopic(fields.topic),
  }
}

function parseDressing(value: unknown): HomeDailyKeywords['dressing'] {
  const fields = asPlainObject(value)
  const clothing = textsOf(fields?.clothing)
  const accessory = textsOf(fields?.accessory)
  // Judged after filtering: clothing of [1] leaves no text, so the accessories go with it.
  return clothing.length > 0 && accessory.length > 0 ? { clothing, accessory } : null
}

function parseTopic(value: unknown): HomeDailyKeywords['topic'] {
  const { tag, title } = asPlainObject(value) ?? {}
  return typeof tag === 'string' && typeof title === 'string' ? { tag, title } : null
}

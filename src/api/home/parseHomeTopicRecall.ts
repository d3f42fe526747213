/*
 * Reads the home topic out of an untyped body: without a non-blank topicText the whole topic is
 * null, while an unusable sourceRef only becomes null and an unusable lastActiveAt an empty
 * string.
 */
import { asPlainObject, isNonBlankString } from '@/shared/values.ts'

export interface HomeTopicRecall {
  /** Something to pick up again from an earlier conversation. */
  topic: { topicText: string; sourceRef: string | null; lastActiveAt: string } | null
}

export function parseHomeTopicRecall(body: unknown): HomeTopicRecall {
  const { topicText, sourceRef, lastActiveAt } = asPlainObject(asPlainObject(body)?.topic) ?? {}
  if (!isNonBlankString(topicText)) return { topic: null }
  return {
    topic: {
      topicText,
      sourceRef: typeof sourceRef === 'string' ? sourceRef : null,
      lastActiveAt: typeof lastActiveAt === 'string' ? lastActiveAt : '',
    },
  }
}

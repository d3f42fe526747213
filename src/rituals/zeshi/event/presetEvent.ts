import { truncateCodePoints } from '@/shared/graphemes.ts'
import { EVENT_TEXT_MAX_LENGTH } from '@/shared/zeshi/zeshiRequest.ts'
import type { ZeshiEventFrame } from '../zeshiFrame.ts'

/** Stands for the user's own words in place of a listed event. */
export const ZESHI_OTHER_EVENT = '__other__'

/** What the conversation has named already: a listed event, or words of its own. */
export function presetEvent({ events, prefill }: ZeshiEventFrame): { selected: string | null; text: string } {
  const named = prefill?.event.trim() ?? ''
  const listed = events.find(({ key, label }) => key === named || label === named)
  if (listed) return { selected: listed.key, text: '' }
  return named
    ? { selected: ZESHI_OTHER_EVENT, text: truncateCodePoints(named, EVENT_TEXT_MAX_LENGTH) }
    : { selected: null, text: '' }
}

import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'

/** How the master tells what became of the report about a name. */
const CEMING_READY_TEXT = '解名报告写好了，点开报告卡细读。'
const CEMING_FAILED_TEXT = '解名报告这次没能写成，稍后可以再让我测一次。'

/** The last message before the name was asked about; null when there was none. */
export interface GuideAnchor {
  anchorId: string | null
}

/** The newest word of the master about it counts. */
export function cemingGuideOutcome(
  messages: readonly ChatMessageRecord[],
  anchor: GuideAnchor | null,
): 'ready' | 'failed' | null {
  if (!anchor) return null
  const anchorAt = messages.findIndex(({ id }) => id === anchor.anchorId)
  if (anchorAt < 0 && anchor.anchorId !== null) return null
  const outcome = messages
    .slice(anchorAt + 1)
    .findLast(({ text }) => text.includes(CEMING_READY_TEXT) || text.includes(CEMING_FAILED_TEXT))
  if (!outcome) return null
  return outcome.text.includes(CEMING_READY_TEXT) ? 'ready' : 'failed'
}

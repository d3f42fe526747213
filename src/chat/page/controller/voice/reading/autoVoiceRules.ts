import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'

interface EligibilityContext {
  streamingId: string | null
  cannedTypingIds?: readonly string[]
  tailDrainingIds?: readonly string[]
  visibleText: (text: string) => string
  isVerdictPending?: (messageId: string) => boolean
}

/** What the app itself says around the question to the hexagram is only read. */
const UNSPOKEN_IDS = /^liuyao-(leadin|more)-/

/** The master has said it to its end, and nobody can take it back. */
export function isAutoVoiceEligible(
  { id, role, text }: Pick<ChatMessageRecord, 'id' | 'role' | 'text'>,
  { streamingId, cannedTypingIds, tailDrainingIds, visibleText, isVerdictPending }: EligibilityContext,
): boolean {
  const isWritten = id !== streamingId && !cannedTypingIds?.includes(id) && !tailDrainingIds?.includes(id)
  return (
    role === 'avatar' &&
    isWritten &&
    !UNSPOKEN_IDS.test(id) &&
    visibleText(text) !== '' &&
    !isVerdictPending?.(id)
  )
}

export interface AutoVoiceFacts {
  alreadyHandled: boolean
  /** Text still arrives, or is still being typed. */
  stillProducing: boolean
  isReconnectReplay: boolean
  /** Asked only where it matters: every change of the conversation looks at all of its messages. */
  isComplete: () => boolean
  /** Belongs to the answer that was being given when the voice was switched on, or to a later one. */
  isCurrentReply: boolean
  alreadyQueued: boolean
  createdAt: number
  activatedAt: number
}

/** The first rule that holds. "suppress" counts as heard; "defer" is looked at again with the next change. */
export function decideAutoVoiceEnqueue(facts: AutoVoiceFacts) {
  const { createdAt, activatedAt } = facts
  const isOld = activatedAt > 0 && !(createdAt > activatedAt)
  if (facts.alreadyHandled) return 'skip-handled'
  if (!facts.stillProducing && facts.isReconnectReplay) return 'suppress-replay'
  if (!facts.isComplete()) return 'defer-incomplete'
  if (!facts.isCurrentReply && isOld) return 'suppress-history'
  return facts.alreadyQueued ? 'skip-queued' : 'enqueue'
}

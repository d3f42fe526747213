/*
 * Turns one stored server message into the record that the chat draws, its role decided by the
 * sender's id alone. Metadata arrives untyped, so a run id or an intervention is taken from it
 * only after checks; where they fail, the field is left out and the message is still shown.
 */
import type { ServerMessage } from '@/api/conversationEndpoints.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import type { Intervention } from '@/chat/engine/messages/Intervention.ts'
import { parseReferrals } from '@/chat/engine/messages/parseIntervention.ts'
import { isText } from '@/shared/isText.ts'
import { asPlainObject, isPlainObject } from '@/shared/values.ts'

const SYSTEM_SENDER_ID = 'system'
const SWEPT_INTERVENTION_SOURCE = 'detection-gap-sweep-intervention'

/** A stored message as the chat shows it. Only the master's actor id tells his words from the user's. */
export function historyMessageToChatMessage(message: ServerMessage, agentActorId: string): ChatMessageRecord {
  const { id, senderId, content, metadata } = message
  const text = messageContentText(content)
  const record = {
    id,
    text,
    createdAt: Date.parse(message.displayAt ?? message.createdAt),
    fromHistory: true,
  } as const
  if (senderId === SYSTEM_SENDER_ID) {
    const intervention = sweptInterventionFromMetadata(metadata, text)
    // Spreading null adds nothing, so a plain system message has no `intervention` key at all.
    return { ...record, role: 'system', ...(intervention && { intervention }) }
  }
  // Every sender but the system and the master counts as the user, so a wrong `agentActorId` would
  // show the master's answers as the user's words.
  if (senderId !== agentActorId) return { ...record, role: 'user' }
  const runId = metadataRunId(metadata)
  return { ...record, role: 'avatar', ...(runId && { runId }) }
}

export function metadataRunId(metadata: unknown): string | undefined {
  const runId = asPlainObject(metadata)?.runId
  return isText(runId) ? runId : undefined
}

/** A safety notice that the server added later, when it looked through the conversation again. */
export function sweptInterventionFromMetadata(metadata: unknown, text: string): Intervention | null {
  if (!isPlainObject(metadata) || metadata.source !== SWEPT_INTERVENTION_SOURCE) return null
  const { mode, crisisLevel, referrals } = metadata
  // Without a text `mode` the kind falls back to 'crisis', while an unknown `crisisLevel` is
  // dropped, not passed on.
  return {
    kind: isText(mode) ? mode : 'crisis',
    message: text,
    referrals: parseReferrals(referrals),
    ...((crisisLevel === 'critical' || crisisLevel === 'elevated') && { crisisLevel }),
  }
}

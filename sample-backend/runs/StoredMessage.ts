import type { ContentBlock, MessageMetadata, ServerMessage } from '@/api/conversationEndpoints.ts'
import { newClientId } from '@/shared/clientId.ts'
import { nowTime } from '../core/sampleTime.ts'

export type { ContentBlock }

export interface StoredMessage extends ServerMessage {
  metadata: MessageMetadata
}

export interface Conversation {
  id: string
  title: string
  isAgentDefault: boolean
  /** Oldest first. */
  messages: StoredMessage[]
  unreadCount: number
  /** The client's own id of the message that began it. */
  clientMessageId?: string
  /** The seed's last question: its answer begins when someone opens the conversation. */
  isAwaitingReply?: boolean
}

export const textBlock = (text: string): ContentBlock => ({ type: 'text', text })

/** The two blocks that keep a tool's result in the history. */
export function toolBlocks(
  name: string,
  result: unknown,
  toolUseId = `tool-${newClientId()}`,
): ContentBlock[] {
  return [
    { type: 'tool_use', id: toolUseId, name, input: {} },
    { type: 'tool_result', tool_use_id: toolUseId, content: JSON.stringify(result) },
  ]
}

export const newMessage = (
  message: Partial<StoredMessage> & Pick<StoredMessage, 'senderId' | 'content'>,
) => ({
  id: newClientId(),
  createdAt: nowTime(),
  metadata: {},
  ...message,
})

export const plainTextOf = ({ content }: Pick<StoredMessage, 'content'>) =>
  content.map(block => (block.type === 'text' ? block.text : '')).join('')

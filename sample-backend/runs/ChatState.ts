import type { Ritual } from '../rituals/Ritual.ts'
import type { Run } from './Run.ts'
import type { Conversation } from './StoredMessage.ts'

export interface ChatState {
  workspaceId: string
  agentInstanceId: string
  /** The master, as the sender of messages. */
  agentActorId: string
  /** The latest first. */
  conversations: Conversation[]
  runs: Map<string, Run>
  rituals: Map<string, Ritual>
  /** Open questions of the master, by tool use. */
  questions: Map<string, OpenQuestion>
}

interface OpenQuestion {
  conversationId: string
  answer(isAnswered: boolean): void
}

export const lastTimeOf = (conversation: Conversation) => conversation.messages.at(-1)?.createdAt ?? ''

import type { ContentBlock } from '@/api/conversationEndpoints.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'
import type { TurnDetails } from './SendTextOptions.ts'

/** What the user sends, until the server has it. */
export interface OutgoingTurn {
  author: ReturnType<ChatControllerContext['currentUser']>
  /** What comes back to the user should this fail. */
  kept: UnsentMessage
  text: string
  details?: TurnDetails
  /** Pictures; a message without any is only its text. */
  files?: readonly ContentBlock[]
  images?: readonly ImageAttachment[]
  /** The master shall answer about the user's own cast. */
  selfCastIntent?: boolean
  /** Spoken words have stood in the chat since they were recorded: see `showOutgoing`. */
  bubble?: object
  failureText: string
}

export const contentOf = ({ text, files = [] }: Pick<OutgoingTurn, 'text' | 'files'>): ContentBlock[] => [
  { type: 'text', text },
  ...files,
]

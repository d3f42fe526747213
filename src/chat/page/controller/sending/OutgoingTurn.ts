import type { ContentBlock } from '@/api/conversationEndpoints.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'

/** What the user sends, until the server has it. */
export interface OutgoingTurn {
  author: ReturnType<ChatControllerContext['currentUser']>
  /** What comes back to the user should this fail. */
  kept: UnsentMessage
  text: string
  /** Pictures; a message without any is only its text. */
  files?: readonly ContentBlock[]
  /** Spoken words have stood in the chat since they were recorded: see `showOutgoing`. */
  bubble?: object
}

export const contentOf = ({ text, files = [] }: Pick<OutgoingTurn, 'text' | 'files'>): ContentBlock[] => [
  { type: 'text', text },
  ...files,
]

/** What the bubble shows, from the phone until the server's copy is known. */
export const picturesOf = ({ files = [], kept }: Pick<OutgoingTurn, 'files' | 'kept'>): ImageAttachment[] =>
  files.flatMap((file, index) => {
    if (file.type !== 'file' || !file.mime_type.startsWith('image/')) return []
    const { file_id: fileId, mime_type: mimeType, name } = file
    const localPath = kept.images?.[index]?.path
    return { fileId, mimeType, name, ...(localPath && { localPath }) }
  })

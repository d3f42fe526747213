import { path } from '@/api/requestParts.ts'

interface AttachmentTarget {
  spaceId: string
  conversationId?: string
  draftId?: string
}

/** Where the files of a conversation go, also of one that doesn't exist yet. */
export const attachmentsPath = ({ spaceId, conversationId = '', draftId }: AttachmentTarget): string =>
  draftId
    ? path`/v1/workspaces/${spaceId}/draft-attachments?draftId=${draftId}`
    : path`/v1/workspaces/${spaceId}/conversations/${conversationId}/attachments`

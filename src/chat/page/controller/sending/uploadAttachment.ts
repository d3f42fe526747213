import { path } from '@/api/requestParts.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

const UPLOAD_TIMEOUT_MS = 60_000

interface AttachmentTarget {
  spaceId: string
  conversationId?: string
  draftId?: string
}

interface AttachmentFile {
  uri: string
  name: string
  mimeType: string
}

/** Puts a file where those of its conversation are, and gives what the server says of it. */
export async function uploadAttachment(
  { apiConfig, uploader }: Pick<ChatControllerContext, 'apiConfig' | 'uploader'>,
  target: AttachmentTarget,
  file: AttachmentFile,
): Promise<PlainObject> {
  const { data } = await uploader.upload({
    ...file,
    url: apiConfig.baseUrl + attachmentsPath(target),
    fieldName: 'file',
    headers: { ...apiConfig.defaultHeaders },
    timeoutMs: UPLOAD_TIMEOUT_MS,
  })
  return asPlainObject(data) ?? {}
}

/** A conversation that doesn't exist yet has a place for files, too. */
const attachmentsPath = ({ spaceId, conversationId = '', draftId }: AttachmentTarget): string =>
  draftId
    ? path`/v1/workspaces/${spaceId}/draft-attachments?draftId=${draftId}`
    : path`/v1/workspaces/${spaceId}/conversations/${conversationId}/attachments`

/** A file in the user's own drive. */
export interface DriveFileRecord {
  id: string
  spaceId: string
  uri: string
  externalUrl?: string
}

export interface InlineFile {
  name: string
  base64: string
  mime: string
  folderId?: string
}

type UploadInline = (file: InlineFile) => Promise<DriveFileRecord>

let transport: UploadInline | null = null

/** The API client stands on the adapters, so the app hands its upload over at the start. */
export function setUploadInlineTransport(upload: UploadInline) {
  transport = upload
}

export async function uploadInline(file: InlineFile): Promise<DriveFileRecord> {
  if (!transport) {
    throw new Error(
      '[uploader] 上传传输未注入 —— 应在 app 启动（api 构造 apiClient 后）调 setUploadInlineTransport。',
    )
  }
  return transport(file)
}

export interface ImageAttachment {
  fileId?: string
  mimeType?: string
  name?: string
  /** Shown until the server's address is known. */
  localPath?: string
}

export interface StoredFile {
  id: string
  bytes: Uint8Array
  mimeType: string
}

export type FileStore = ReturnType<typeof createFileStore>

/** What an account has sent or been given: kept in memory, served under /files, and gone with the account. */
export function createFileStore() {
  const files = new Map<string, StoredFile>()
  return {
    /** With an id of its own a file takes the place of its earlier version. */
    add(bytes: Uint8Array, mimeType: string, id = `file-${Math.random().toString(36).slice(2, 12)}`) {
      const file = { id, bytes, mimeType }
      files.set(id, file)
      return file
    },
    find: (id: string) => files.get(id),
  }
}

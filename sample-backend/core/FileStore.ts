export interface StoredFile {
  id: string
  bytes: Uint8Array
  mimeType: string
}

export type FileStore = ReturnType<typeof createFileStore>

/** Pictures and recordings that people sent, kept in memory and served under /files. */
export function createFileStore() {
  const files = new Map<string, StoredFile>()
  return {
    add(bytes: Uint8Array, mimeType: string) {
      const file = {
        id: `file-${files.size + 1}-${Math.random().toString(36).slice(2, 10)}`,
        bytes,
        mimeType,
      }
      files.set(file.id, file)
      return file
    },
    find: (id: string) => files.get(id),
    /** For a file whose place was given out before its bytes came. */
    fill(id: string, bytes: Uint8Array) {
      const file = files.get(id)
      if (file) file.bytes = bytes
      return file !== undefined
    },
  }
}

import { useEffect, useRef, useState } from 'react'

export type ResolveImageUrl = (fileId: string) => Promise<string | null | undefined>

/**
 * The address of one sent picture, once it is known. A picture still on the phone is shown from there. Where
 * the server had no answer, it is asked again when the resolver changes.
 */
export function useImageUrl(fileId?: string, localPath?: string, resolveUrl?: ResolveImageUrl) {
  // The history doesn't know the phone's own copy: it is shown on until the server's address is there.
  const [url, setUrl] = useState(localPath || null)
  const isAsked = useRef(false)

  useEffect(() => {
    if (localPath || !fileId || !resolveUrl || isAsked.current) return
    isAsked.current = true
    resolveUrl(fileId)
      .catch(() => null)
      .then(found => {
        isAsked.current = Boolean(found)
        if (found) setUrl(found)
      })
  }, [fileId, localPath, resolveUrl])

  return localPath || url
}

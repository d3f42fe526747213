import { useCallback, useEffect, useRef, useState } from 'react'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { onNetworkBack } from '@/platform/onNetworkBack.ts'

export type ResolveImageUrl = (fileId: string) => Promise<string | null | undefined>

/**
 * The address of one sent picture, once it is known, and whom to tell that nothing can be drawn from there. A picture
 * still on the phone is shown from there. What is missing is asked for again when the page or the network comes back.
 */
export function useImageUrl(fileId?: string, localPath?: string, resolveUrl?: ResolveImageUrl) {
  // The history doesn't know the phone's own copy: it is shown on until the server's address is there.
  const [knownUrl, setKnownUrl] = useState(localPath || null)
  const [undrawnUrl, setUndrawnUrl] = useState<string | null>(null)
  const isAsked = useRef(false)

  const ask = useCallback(() => {
    if (localPath || !fileId || !resolveUrl || isAsked.current) return
    isAsked.current = true
    resolveUrl(fileId)
      .catch(() => null)
      .then(found => {
        isAsked.current = Boolean(found)
        if (!found) return
        setKnownUrl(found)
        setUndrawnUrl(null)
      })
  }, [fileId, localPath, resolveUrl])

  useEffect(() => {
    ask()
    return onNetworkBack(ask)
  }, [ask])
  usePageShow(ask)

  const url = localPath || knownUrl
  const isUndrawn = url !== null && url === undrawnUrl
  function handleError() {
    isAsked.current = false
    setUndrawnUrl(url)
  }
  return { url: isUndrawn ? null : url, isUndrawn, onError: handleError }
}

/*
 * Shows a small square picture, or an empty tile as long as there is no address for it.
 */
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { type ResolveImageUrl, useImageUrl } from './useImageUrl.ts'

interface QuoteThumbProps {
  fileId?: string
  localPath?: string
  resolveUrl?: ResolveImageUrl
  /** In fixed pixels. */
  size?: number
  tid?: string
}

export function QuoteThumb({ fileId, localPath, resolveUrl, size = 16, tid }: QuoteThumbProps) {
  const { url, onError } = useImageUrl(fileId, localPath, resolveUrl)
  const frame = 'shrink-0 rounded-3 border border-hair'
  // Shared by the picture and the empty tile: the same size and test id, so nothing beside them
  // moves when one replaces the other.
  const place = { style: { width: size, height: size }, ...(tid && testIdProps(tid)) }
  // The empty `alt` marks the picture as decoration, which screen readers pass over.
  return url ? (
    <img
      className={noMenuImageClass(`${frame} object-cover`)}
      src={url}
      alt=""
      draggable={false}
      onError={onError}
      {...place}
    />
  ) : (
    <span className={`${frame} bg-paper-card`} {...place} />
  )
}

/*
 * Shows the pictures of a message as a wrapping row of square tiles. Each tile asks `useImageUrl`
 * for an address by file id and local path; with one it becomes a button that hands this address
 * to `onOpen`, and without one it is a plain square that can't be tapped.
 */
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { type ResolveImageUrl, useImageUrl } from './useImageUrl.ts'

interface MessageImagesProps {
  messageId: string
  images: readonly ImageAttachment[]
  resolveUrl: ResolveImageUrl
  onOpen: (url: string) => void
}

export function MessageImages({ messageId, images, resolveUrl, onOpen }: MessageImagesProps) {
  if (images.length === 0) return null
  // The key is the file id, else the local path, else the position. A picture that gains a file id
  // later gets another key, and its tile starts afresh.
  return (
    <div className="flex max-w-270 flex-wrap gap-6" {...testIdProps(`chat.message-images.${messageId}`)}>
      {images.map((image, index) => (
        <ImageTile
          key={image.fileId ?? image.localPath ?? index}
          image={image}
          resolveUrl={resolveUrl}
          onOpen={onOpen}
        />
      ))}
    </div>
  )
}

interface ImageTileProps extends Pick<MessageImagesProps, 'resolveUrl' | 'onOpen'> {
  image: ImageAttachment
}

function ImageTile({ image: { fileId, localPath, name }, resolveUrl, onOpen }: ImageTileProps) {
  const { url, isUndrawn, onError } = useImageUrl(fileId, localPath, resolveUrl)
  // The square is as big as the picture, so the row keeps its shape when the address arrives. It
  // stays blank unless `isUndrawn` says that there is nothing to wait for.
  if (!url) {
    return (
      <div className="flex size-132 items-center justify-center rounded-card border border-hair bg-paper-card font-body text-13 text-ink-faint">
        {isUndrawn && '无法预览'}
      </div>
    )
  }
  return (
    <button
      type="button"
      className="size-132 overflow-hidden rounded-card border border-hair"
      onClick={() => onOpen(url)}
      {...testIdProps(`chat.message-image.${fileId}`)}
    >
      <img
        className={noMenuImageClass('size-full object-cover')}
        src={url}
        alt={name ?? '图片'}
        draggable={false}
        onError={onError}
      />
    </button>
  )
}

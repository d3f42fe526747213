import { type MouseEvent, useState } from 'react'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useModalKeys } from '@/ui/useModalKeys.ts'

interface ImageOverlayProps {
  url: string
  onClose: () => void
}

/** A picture of the conversation, as large as the screen allows. */
export function ImageOverlay({ url, onClose }: ImageOverlayProps) {
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  useModalKeys(panel, onClose)
  return (
    <div
      ref={setPanel}
      role="dialog"
      aria-modal="true"
      aria-label="图片"
      tabIndex={-1}
      className="fixed inset-0 z-100 flex animate-mask-in items-center justify-center bg-black/90 outline-none"
      onClick={onClose}
      {...testIdProps('chat.image-overlay')}
    >
      <div className="h-[76%] w-[92%] max-w-[920px]" onClick={stopTap}>
        <img
          className="size-full object-contain"
          src={url}
          alt=""
          {...testIdProps('chat.image-overlay-img')}
        />
      </div>
      <button
        type="button"
        aria-label="关闭"
        className="absolute top-44 left-16 flex size-40 cursor-pointer items-center justify-center rounded-full bg-white/15"
        onClick={onClose}
        {...testIdProps('chat.image-overlay-close')}
      >
        <Icon name="close" size={20} color="white" />
      </button>
    </div>
  )
}

const stopTap = (event: MouseEvent) => event.stopPropagation()

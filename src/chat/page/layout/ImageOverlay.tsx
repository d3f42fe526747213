/*
 * Shows one picture in a modal layer over the page and closes on a tap outside it, on the button
 * or through the modal keys. Taps bubble up to the backdrop, which closes; the image stops those
 * that hit the visible picture. It has to work that out itself, since `object-contain` leaves
 * empty bands inside the element.
 */
import { type MouseEvent, useState } from 'react'
import { Icon } from '@/ui/Icon.tsx'
import { useModalKeys } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface ImageOverlayProps {
  url: string
  onClose: () => void
}

/** A picture of the conversation, as large as the screen allows. */
export function ImageOverlay({ url, onClose }: ImageOverlayProps) {
  // Held in state rather than a ref: attaching the element renders again, and only then does
  // useModalKeys receive it instead of null.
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
      <img
        className="h-[76%] w-[92%] max-w-[920px] object-contain"
        src={url}
        alt=""
        role="none"
        onClick={event => isBesidePicture(event) || event.stopPropagation()}
        {...testIdProps('chat.image-overlay-img')}
      />
      <button
        type="button"
        aria-label="关闭"
        className="tap-area absolute top-44 left-16 flex size-40 cursor-pointer items-center justify-center rounded-full bg-white/15 active:bg-white/30"
        onClick={onClose}
        {...testIdProps('chat.image-overlay-close')}
      >
        <Icon name="close" size={20} color="white" />
      </button>
    </div>
  )
}

/** Its element is as large as the screen allows. What the picture leaves free there belongs to the dark around it. */
function isBesidePicture({ clientX, clientY, currentTarget }: MouseEvent<HTMLImageElement>): boolean {
  const { naturalWidth, naturalHeight } = currentTarget
  const { left, top, width, height } = currentTarget.getBoundingClientRect()
  // The smaller ratio is the one that `object-contain` applies. A 400×400 picture in a 900×600
  // element gets 1.5 and covers 600×600, so a tap 350 px left or right of the centre is beside it.
  const scale = Math.min(width / naturalWidth, height / naturalHeight)
  // Distances run from the centre, where the picture sits. The very edge still counts as picture.
  return (
    Math.abs(clientX - left - width / 2) > (naturalWidth * scale) / 2 ||
    Math.abs(clientY - top - height / 2) > (naturalHeight * scale) / 2
  )
}

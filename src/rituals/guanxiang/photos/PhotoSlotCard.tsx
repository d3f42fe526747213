/*
 * Draws a slot as one large button with its label, status and picture; pressing it hands the slot
 * to onCapture. It keeps no state, so what it shows follows the item alone.
 */
import { type CaptureSlot, isCaptureInFlight } from '@/shared/guanxiang/captureSlots.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PhotoFrame } from './PhotoFrame.tsx'

interface PhotoSlotCardProps {
  item: CaptureSlot
  onCapture: (item: CaptureSlot) => void
}

/** One photo to take, and how far it has got. */
export function PhotoSlotCard({ item, onCapture }: PhotoSlotCardProps) {
  // The test id uses the side where there is one: a left palm ends in 'left', a front face with
  // side 'none' in 'face_front'.
  const { slot, side, label, optional, status, localUri } = item
  const isInFlight = isCaptureInFlight(status)
  return (
    <button
      type="button"
      disabled={isInFlight}
      className="w-full rounded-card border border-hair bg-paper-card p-12 text-left active:bg-paper-2 disabled:active:bg-paper-card"
      onClick={() => onCapture(item)}
      {...testIdProps(`guanxiang.slot.${side === 'none' ? slot : side}`)}
    >
      <span className="mb-10 flex items-baseline justify-between font-body text-15 text-ink">
        {label + (optional ? '（可选）' : '')}
        <span
          className={classNames(
            'text-13',
            status === 'accepted' || status === 'failed' ? 'text-cinnabar' : 'text-ink-faint',
          )}
        >
          {statusText(item)}
        </span>
      </span>
      <PhotoFrame uri={localUri} className={classNames('mx-auto max-w-168', isInFlight && 'opacity-60')}>
        {status === 'accepted' ? '已就绪' : '点此拍摄 / 从相册选'}
      </PhotoFrame>
    </button>
  )
}

/**
 * The order matters: a failed photo keeps its localUri, so testing that first would show it as
 * merely taken.
 */
function statusText({ status, localUri }: CaptureSlot): string {
  if (status === 'accepted') return '已就绪'
  if (status === 'failed') return '失败·重拍'
  if (isCaptureInFlight(status)) return '上传中…'
  return localUri ? '已拍' : '待拍'
}

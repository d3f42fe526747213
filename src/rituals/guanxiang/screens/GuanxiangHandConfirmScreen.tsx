/*
 * Shows the left and the right palm side by side for the user to confirm or swap. Both the way on
 * and the swap stay disabled until each hand has a photo. Confirming reports which uploaded asset
 * belongs to which side, as the store's items have it at that time.
 */
import type { CaptureSlot } from '@/shared/guanxiang/captureSlots.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { Button } from '@/ui/Button.tsx'
import { PhotoFrame } from '../photos/PhotoFrame.tsx'
import { GuanxiangScreenLayout } from './GuanxiangScreenLayout.tsx'
import type { GuanxiangStepProps } from './GuanxiangStepProps.ts'

const HANDS = [
  ['left', '左手'],
  ['right', '右手'],
] as const

/** The hands are read differently: they have to be told apart. */
export function GuanxiangHandConfirmScreen({ onNext }: GuanxiangStepProps) {
  const items = useGuanxiangCaptureStore(capture => capture.items)
  const { swapHands } = useGuanxiangCaptureStore.getState()
  const hands = HANDS.map(([side, name]) => ({ name, hand: items.find(item => item.side === side) }))
  const areComplete = hands.every(({ hand }) => hand && isPresent(hand))

  return (
    <GuanxiangScreenLayout
      title="确认左右手"
      text="男左女右取寿数,左右手判读不同。请确认两张对应正确;拍反了可一键交换。"
      next={{
        label: '确认无误',
        disabled: !areComplete,
        onClick: () => onNext({ roleBindings: roleBindings(items) }),
      }}
    >
      <div className="flex gap-16">
        {hands.map(({ name, hand }) => (
          <figure key={name} className="flex-1">
            <PhotoFrame uri={hand?.localUri}>{hand && isPresent(hand) ? '已就绪' : '缺'}</PhotoFrame>
            <figcaption className="mt-10 text-center font-body text-15 text-ink">{name}</figcaption>
          </figure>
        ))}
      </div>
      <Button
        variant="secondary"
        className="mt-24 w-full"
        disabled={!areComplete}
        onClick={swapHands}
        data-testid="guanxiang.swap-hands"
      >
        左右拍反了?交换
      </Button>
    </GuanxiangScreenLayout>
  )
}

/**
 * A photo restored by resumeCapture has an asset id but no local file. It still counts as present,
 * although there is no local picture for the frame, which then has the words '已就绪' to show.
 */
const isPresent = ({ localUri, status, photoAssetId }: CaptureSlot) =>
  Boolean(localUri || (status === 'accepted' && photoAssetId))

/**
 * Items without an uploaded asset or without a side drop out, since flatMap flattens [] to
 * nothing. A left item with the asset 'p1' becomes { assetId: 'p1', side: 'left' }.
 */
const roleBindings = (items: readonly CaptureSlot[]) =>
  items.flatMap(({ photoAssetId, side }) =>
    photoAssetId && side !== 'none' ? { assetId: photoAssetId, side } : [],
  )

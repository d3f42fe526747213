/*
 * Shows a card for each photo slot in the capture store and opens the way on once the photos are
 * complete and none is in flight. Opening the screen asks photoFilling to bring in a photo from
 * the chat; a tap on a card leads through the image picker to photoFilling.take. Both report their
 * progress into the store's items, so the cards redraw without any state here. A palm from the
 * chat waits in a card of its own until the user names the hand.
 */
import { useEffect } from 'react'
import { imagePicker } from '@/platform/imagePicker.ts'
import { type CaptureSlot, captureProgress } from '@/shared/guanxiang/captureSlots.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { Button } from '@/ui/Button.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { GuanxiangScreenLayout } from '../screens/GuanxiangScreenLayout.tsx'
import type { GuanxiangStepProps } from '../screens/GuanxiangStepProps.ts'
import { PhotoFrame } from './PhotoFrame.tsx'
import { PhotoSlotCard } from './PhotoSlotCard.tsx'
import { photoFilling } from './photoFilling.ts'

interface GuanxiangCaptureScreenProps extends GuanxiangStepProps {
  /** Where the user may have sent photos already. */
  conversationId?: string
}

/** The photos themselves. */
export function GuanxiangCaptureScreen({ conversationId, onNext }: GuanxiangCaptureScreenProps) {
  const items = useGuanxiangCaptureStore(capture => capture.items)
  // A single photo is imported without a word. With two or more importFromChat does nothing, and
  // the card below asks the user to fill the slots.
  const chatPhotoCount = useGuanxiangCaptureStore(capture => capture.pendingSeedFileIds.length)
  const hasUnboundPalm = useGuanxiangCaptureStore(capture => capture.seededUnboundPhoto !== null)
  const { accepted, total, complete, inFlight } = captureProgress(items)
  // Coming back to the screen runs this again, which is harmless: importFromChat stops as soon as
  // a slot is no longer empty or a palm waits for its hand.
  useEffect(() => void photoFilling.importFromChat(conversationId), [conversationId])

  return (
    <GuanxiangScreenLayout
      title="拍摄"
      text={`已就绪 ${accepted} / ${total} · 光线充足、正对镜头更准`}
      next={{
        label: inFlight ? '上传中…' : '下一步',
        disabled: !complete || inFlight,
        onClick: () => onNext({ photoAssetIds: acceptedPhotos(items) }),
      }}
    >
      <div className="flex flex-col gap-14">
        {chatPhotoCount > 1 && (
          <PaperCard>
            <p className="font-body text-15 text-ink">对话里有 {chatPhotoCount} 张照片</p>
            <p className="mt-4 font-ui text-12 text-ink-faint">请在下方按槽位拍摄 / 从相册选择对应照片</p>
          </PaperCard>
        )}
        {hasUnboundPalm && <WhichHandCard />}
        {items.map(item => (
          <PhotoSlotCard key={item.slot + item.side} item={item} onCapture={takePhoto} />
        ))}
      </div>
    </GuanxiangScreenLayout>
  )
}

/**
 * An empty array vanishes in flatMap, so this filters and maps at once: accepted 'a', failed 'b'
 * and accepted without an id give ['a'].
 */
const acceptedPhotos = (items: readonly CaptureSlot[]) =>
  items.flatMap(({ status, photoAssetId }) => (status === 'accepted' && photoAssetId) || [])

async function takePhoto(place: CaptureSlot) {
  // A pick that fails counts like one without a photo, and the slot stays as it was.
  const [photo] = await imagePicker.pick({ count: 1, sources: ['camera', 'album'] }).catch(() => [])
  if (!photo) return
  const { path, type, size, originalFileObj } = photo
  // The name goes along because its ending decides the content type when the phone names none.
  await photoFilling.take(place, { path, type, size, name: originalFileObj.name })
}

/** A palm that the user sent in the chat. */
function WhichHandCard() {
  const { isRunning, run } = useOneAtATime()
  const photoUri = useGuanxiangCaptureStore(capture => capture.seededPhotoUri)
  // Success clears the unbound photo in the store, which takes this card away; after a failure the
  // card stays for another try.
  const bind = (side: 'left' | 'right') => void run(() => photoFilling.bindPalm(side))
  return (
    <PaperCard className="border-cinnabar!" data-testid="guanxiang.which-hand">
      <div className="flex items-center gap-14">
        {photoUri && <PhotoFrame uri={photoUri} className="max-w-64 shrink-0" />}
        <div>
          <p className="text-balance font-body text-15 text-ink leading-[1.5]">
            <Phrases>对话里的手相照片 · 这是哪只手?</Phrases>
          </p>
          <p className="mt-4 text-balance font-ui text-12 text-ink-faint leading-[1.5]">
            请确认左手 / 右手(绑错会影响报告)
          </p>
        </div>
      </div>
      <div className="mt-14 flex gap-12">
        <Button variant="secondary" className="flex-1" disabled={isRunning} onClick={() => bind('left')}>
          左手
        </Button>
        <Button variant="secondary" className="flex-1" disabled={isRunning} onClick={() => bind('right')}>
          右手
        </Button>
      </div>
    </PaperCard>
  )
}

import { isCancelError } from '@/chat/engine/messages/chatErrors.ts'
import type { ImageSource } from '@/platform/imagePicker.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerSending } from './composerSending.ts'
import type { SendImages } from './imageSending.ts'
import { type PickedImage, sizeOf } from './pickedImage.ts'

const MAX_IMAGES = 9
const MAX_IMAGE_BYTES = 5_242_880

interface ImagePickingNeeds {
  composer: ComposerSending
  sendImages: SendImages
}

/** Pictures that the user chooses go out at once, with the composer's words. */
export function createImagePicking(
  { imagePicker, notifier, outbox }: ChatControllerContext,
  { composer, sendImages }: ImagePickingNeeds,
) {
  function send(picked: readonly PickedImage[]) {
    const to = picked.length > 0 && composer.destination()
    if (!to) return
    if (picked.some(image => (sizeOf(image) ?? 0) > MAX_IMAGE_BYTES))
      return notifier.toast('图片不能超过 5MB')
    if (picked.some(image => sizeOf(image) === 0)) return notifier.toast('图片是空的，请重新选择')
    // Words that came back with pictures stay with them: all of it is one question.
    const images = [...(outbox.messages.findComposed()?.images ?? []), ...picked]
    if (images.length > MAX_IMAGES) return notifier.toast(`一次最多 ${MAX_IMAGES} 张`)
    const { text, quote, again } = composer.takeComposer()
    void sendImages({ images, text, quote }, to, again)
  }

  return async (sources: readonly ImageSource[] = ['album', 'camera']) => {
    if (!composer.destination()) return
    try {
      // The picker has done its work then: nobody waits for the upload.
      send(await imagePicker.pick({ count: MAX_IMAGES, sources }))
    } catch (error) {
      if (isCancelError(error)) return
      notifier.toast(sources.includes('album') ? '图片暂不可用' : '拍照暂不可用')
    }
  }
}

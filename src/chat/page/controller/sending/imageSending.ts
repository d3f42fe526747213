import type { ContentBlock } from '@/api/conversationEndpoints.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { isCancelError } from '@/chat/engine/messages/chatErrors.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import type { ImageSource } from '@/platform/imagePicker.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerSending } from './composerSending.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'
import type { OutgoingTurn } from './OutgoingTurn.ts'
import { chatImageFileName, IMAGE_ONLY_DEFAULT_TEXT, imageMimeOf, type PickedImage } from './pickedImage.ts'
import type { SendingNeeds, TurnDelivery } from './turnDelivery.ts'
import type { Destination, UnsentOnPage } from './unsentOnPage.ts'
import { uploadAttachment } from './uploadAttachment.ts'

const MAX_IMAGES = 9
const MAX_IMAGE_BYTES = 5_242_880

type FileBlock = Extract<ContentBlock, { type: 'file' }>

interface ImageSendingNeeds extends SendingNeeds {
  composer: ComposerSending
  delivery: TurnDelivery
  unsent: UnsentOnPage
}

export type ImageSending = ReturnType<typeof createImageSending>

/** Pictures with the composer's text: chosen, uploaded together, then sent as one message. */
export function createImageSending(
  context: ChatControllerContext,
  { composer, delivery, history, unsent }: ImageSendingNeeds,
) {
  const { imagePicker, notifier, outbox, raiseBindingGeneration } = context

  async function upload(image: PickedImage, index: number, to: Destination): Promise<FileBlock> {
    const localName = chatImageFileName(image, index)
    const localType = imageMimeOf(image)
    const file = { uri: image.path, name: localName, mimeType: localType }
    const target = { spaceId: to.workspaceId, ...to }
    const { fileId, name, size, mimeType } = await uploadAttachment(context, target, file)
    if (typeof fileId !== 'string') throw new Error('图片上传失败')
    return {
      type: 'file',
      file_id: fileId,
      name: typeof name === 'string' ? name : localName,
      size: typeof size === 'number' ? size : (sizeOf(image) ?? 0),
      mime_type: typeof mimeType === 'string' ? mimeType : localType,
    }
  }

  async function send(images: readonly PickedImage[], again?: UnsentMessage): Promise<boolean> {
    const chosen = images.length > 0 && composer.destination()
    if (!chosen) return false
    if (images.some(image => (sizeOf(image) ?? 0) > MAX_IMAGE_BYTES)) {
      notifier.toast('图片不能超过 5MB')
      return false
    }
    if (images.some(image => sizeOf(image) === 0)) {
      notifier.toast('图片是空的，请重新选择')
      return false
    }
    raiseBindingGeneration()
    const author = context.currentUser()
    const { typedText, quote, again: words } = composer.takeComposer()
    const turn: OutgoingTurn = {
      author,
      kept: [
        unsent.keep({ author, text: typedText, quote }, chosen, words),
        unsent.keep({ author, media: 'images', images }, chosen, again),
      ],
      text: typedText.trim() || IMAGE_ONLY_DEFAULT_TEXT,
      failureText: '图片消息发送失败',
    }
    history.stickToBottom()
    const to = await delivery.settled(chosen)
    const sent = uploadAndSend(images, turn, to)
    if (to.kind === 'conversation') outbox.add(to.conversationId, sent, { isUpload: true })
    return sent
  }

  async function uploadAndSend(images: readonly PickedImage[], turn: OutgoingTurn, to: Destination) {
    try {
      const files = await Promise.all(images.map((image, index) => upload(image, index, to)))
      return await delivery.deliver({ ...turn, files, images: attachmentsOf(files, images) }, to)
    } catch (error) {
      unsent.giveBack(turn.kept, error)
      if (turn.author.isHere()) notifier.toast(failureWords(error, '图片上传失败'))
      return false
    }
  }

  return {
    /** With the composer's words, as if just picked. `again`: these very pictures couldn't be sent before. */
    send,

    async pick(sources: readonly ImageSource[] = ['album', 'camera']) {
      if (!composer.destination()) return
      try {
        const images = await imagePicker.pick({ count: MAX_IMAGES, sources })
        // The picker has done its work: nobody waits for the upload.
        void send(images)
      } catch (error) {
        if (isCancelError(error)) return
        notifier.toast(sources.includes('album') ? '图片暂不可用' : '拍照暂不可用')
      }
    },
  }
}

const sizeOf = ({ size, originalFileObj }: PickedImage) => size ?? originalFileObj?.size

/** What the bubble shows, from the phone until the server's copy is known. */
function attachmentsOf(files: readonly FileBlock[], images: readonly PickedImage[]): ImageAttachment[] {
  return files.flatMap(({ file_id: fileId, mime_type: mimeType, name }, index) => {
    const localPath = images[index]?.path
    return mimeType.startsWith('image/') ? { fileId, mimeType, name, ...(localPath && { localPath }) } : []
  })
}

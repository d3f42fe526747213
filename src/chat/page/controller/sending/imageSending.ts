/*
 * Sends pictures as one message: the message is kept as unsent first, then all pictures are
 * uploaded, and the turn goes to the delivery with their file blocks. Because it is kept before
 * the first wait, a failed upload or delivery can hand the same `kept` record back to its author.
 * Such a failure makes the result false instead of rejecting.
 */
import type { ContentBlock } from '@/api/conversationEndpoints.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'
import type { OutgoingTurn } from './OutgoingTurn.ts'
import {
  chatImageFileName,
  IMAGE_ONLY_DEFAULT_TEXT,
  imageMimeOf,
  type PickedImage,
  sizeOf,
} from './pickedImage.ts'
import type { SendingNeeds, TurnDelivery } from './turnDelivery.ts'
import type { Destination, UnsentOnPage } from './unsentOnPage.ts'
import { uploadAttachment } from './uploadAttachment.ts'

type FileBlock = Extract<ContentBlock, { type: 'file' }>

interface ImageSendingNeeds extends SendingNeeds {
  delivery: TurnDelivery
  unsent: UnsentOnPage
}

interface ImageMessage {
  images: readonly PickedImage[]
  /** As the user wrote it; may be empty. */
  text: string
  quote?: ChatQuote | undefined
}

export type SendImages = ReturnType<typeof createImageSending>

/** Pictures with their words: uploaded together, then sent as one message. */
export function createImageSending(
  context: ChatControllerContext,
  { delivery, history, unsent }: ImageSendingNeeds,
) {
  const { notifier, outbox, raiseBindingGeneration } = context

  async function upload(image: PickedImage, index: number, to: Destination): Promise<FileBlock> {
    const localName = chatImageFileName(image, index)
    const localType = imageMimeOf(image)
    const file = { uri: image.path, name: localName, mimeType: localType }
    const target = { spaceId: to.workspaceId, ...to }
    const { fileId, name, size, mimeType } = await uploadAttachment(context, target, file)
    // Without a file id the message has nothing to refer to, so the upload fails. Name, size and
    // type fall back to the phone's own values, an unknown size to 0.
    if (typeof fileId !== 'string') throw new Error('图片上传失败')
    return {
      type: 'file',
      file_id: fileId,
      name: typeof name === 'string' ? name : localName,
      size: typeof size === 'number' ? size : (sizeOf(image) ?? 0),
      mime_type: typeof mimeType === 'string' ? mimeType : localType,
    }
  }

  async function uploadAndSend(images: readonly PickedImage[], turn: OutgoingTurn, to: Destination) {
    try {
      // Files keep the order of the pictures, whichever upload ends first. If one of three fails,
      // nothing is delivered.
      const files = await Promise.all(images.map((image, index) => upload(image, index, to)))
      // The `await` keeps a rejected delivery inside this `try`; a bare promise would skip the
      // `catch`.
      return await delivery.deliver({ ...turn, files }, to)
    } catch (error) {
      unsent.giveBack(turn.kept, error)
      if (turn.author.isHere()) notifier.toast(failureWords(error, '图片上传失败'))
      return false
    }
  }

  /** `again`: what couldn't be sent before. With other pictures it is another message. */
  return async ({ images, text, quote }: ImageMessage, chosen: Destination, again?: UnsentMessage) => {
    raiseBindingGeneration()
    const author = context.currentUser()
    // Compares the array itself, not its contents. Picking another picture builds a new array, so
    // the earlier try no longer counts.
    const lastTry = again?.images === images ? again.lastTry : undefined
    const message = { author, media: 'images', images, text, quote, lastTry, details: undefined } as const
    // The kept message has the words as typed; only the turn gets them trimmed or replaced by the
    // default text.
    const turn: OutgoingTurn = {
      author,
      kept: unsent.keep(message, chosen, again),
      text: text.trim() || IMAGE_ONLY_DEFAULT_TEXT,
    }
    history.stickToBottom()
    const to = await delivery.settled(chosen)
    const sent = uploadAndSend(images, turn, to)
    if (to.kind === 'conversation') outbox.add(to.conversationId, sent, { isUpload: true })
    return sent
  }
}

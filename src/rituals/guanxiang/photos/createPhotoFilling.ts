/*
 * Brings photos to the server and writes their progress into the capture store. A photo taken by
 * hand is presigned, uploaded, finalized and then staged for its slot; one from the chat is
 * ingested and then staged. Each attempt on a slot gets a token from begin and may change the slot
 * only while it is the newest there and the session is the same. A palm from the chat has no slot
 * at first: it waits in the store until bindPalm stages it for a hand.
 */
import type { ApiClient } from '@/api/createApiClient.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { isLeftUndone } from '@/api/failures/requestFailures.ts'
import type { CaptureSlot } from '@/shared/guanxiang/captureSlots.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import type { GuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { photoContentType } from './photoContentType.ts'

interface PhotoFillingDeps {
  capture: { getState(): GuanxiangCaptureStore }
  api: Pick<
    ApiClient,
    | 'presignGuanxiangPhoto'
    | 'finalizeGuanxiangPhoto'
    | 'stageGuanxiangPhoto'
    | 'ingestGuanxiangPhotoFromAttachment'
    | 'getChatAttachmentImageUrl'
  >
  upload(photo: { uploadUrl: string; uri: string; contentType: string }): Promise<unknown>
  /** A photo of the chat has its use now. */
  onChatPhotoUsed(fileId: string): void
  toast(text: string): void
}

export interface TakenPhoto {
  path: string
  name: string
  type: string
  size: number
}

interface ChatPhoto {
  fileId: string
  conversationId?: string
}

type Place = Pick<CaptureSlot, 'slot' | 'side'>

/** Brings photos to the server, each into its slot. Of several for one slot only the newest counts. */
export function createPhotoFilling({ capture, api, upload, onChatPhotoUsed, toast }: PhotoFillingDeps) {
  // The latest attempt for each place, under keys such as 'palm left'. Starting another overwrites
  // the entry, which makes the older one outdated.
  const newest = new Map<string, object>()

  // Throws without a complete session, so call it where a failure is handled, as inside the try
  // blocks below.
  function currentSession() {
    const { spaceId, sessionId, branch } = capture.getState()
    if (!spaceId || !sessionId || !branch) throw new Error('no session for photos')
    return { spaceId, sessionId, branch, skillId: GUANXIANG_SKILL_ID }
  }

  /** What a photo that was replaced, or whose session is over, still reports changes nothing. */
  function begin({ slot, side }: Place) {
    const { sessionId, patchItem } = capture.getState()
    const place = `${slot} ${side}`
    // Only its identity counts: no two object literals are ever equal, so each attempt recognizes
    // itself.
    const own = {}
    newest.set(place, own)
    // Sessions are compared by id. An attempt therefore still counts when the store was reset and
    // the same session opened again.
    const isCurrent = () => newest.get(place) === own && capture.getState().sessionId === sessionId
    return {
      isCurrent,
      patch(change: Partial<CaptureSlot>) {
        if (isCurrent()) patchItem(slot, side, change)
      },
    }
  }

  /** The picture can be seen too, where the server tells its address. */
  async function ingest({ fileId, conversationId }: ChatPhoto) {
    // Read before the wait and handed on, so that later requests name the session in which the
    // photo was begun.
    const session = currentSession()
    const { spaceId } = session
    // A failed address lookup only costs the preview, while a failed ingest fails the whole
    // import.
    const [{ photoAssetId }, seen] = await Promise.all([
      api.ingestGuanxiangPhotoFromAttachment({ ...session, attachmentFileId: fileId }),
      conversationId
        ? api.getChatAttachmentImageUrl({ spaceId, conversationId, fileId }).catch(() => null)
        : null,
    ])
    return { session, photoAssetId, localUri: seen?.downloadUrl || undefined }
  }

  // A failure puts the slot back to 'empty' without a message, since the user can still take the
  // photo by hand.
  async function importFirst(photo: ChatPhoto, { slot, side }: Place) {
    const attempt = begin({ slot, side })
    attempt.patch({ status: 'uploading' })
    try {
      const { session, photoAssetId, localUri } = await ingest(photo)
      // Staging an outdated photo could displace the newer one on the server.
      if (!attempt.isCurrent()) return
      await api.stageGuanxiangPhoto({ ...session, photoAssetId, slot, side })
      // Only a photo that really fills the slot may be reported as used.
      if (!attempt.isCurrent()) return
      attempt.patch({ status: 'accepted', photoAssetId, localUri })
      onChatPhotoUsed(photo.fileId)
    } catch {
      attempt.patch({ status: 'empty' })
    }
  }

  // No slot is involved yet, so there is no attempt to ask and the session is compared directly.
  // Errors go to the caller.
  async function importPalm(photo: ChatPhoto) {
    const { session, photoAssetId, localUri } = await ingest(photo)
    const { sessionId, setSeededUnboundPhoto } = capture.getState()
    if (sessionId !== session.sessionId) return
    setSeededUnboundPhoto(photoAssetId, localUri)
    onChatPhotoUsed(photo.fileId)
  }

  return {
    async take({ slot, side }: Place, { path, name, type, size }: TakenPhoto) {
      // The dialog lets people choose any file.
      if (type && !type.startsWith('image/')) return toast('这不是照片，请重新选择')
      const attempt = begin({ slot, side })
      // The local path gives a preview at once. The old asset id is cleared so that stageHands
      // can't send the replaced photo.
      attempt.patch({ status: 'presigning', localUri: path, photoAssetId: undefined })
      try {
        // Thrown inside the try, so an empty file leaves the slot 'failed' like any other failure.
        if (size <= 0) throw new Error('empty photo')
        const session = currentSession()
        const contentType = photoContentType(name, type)
        const { photoAssetId, uploadUrl, uploadGeneration } = await api.presignGuanxiangPhoto({
          ...session,
          contentLength: size,
          contentType,
        })
        attempt.patch({ status: 'uploading', photoAssetId })
        await upload({ uploadUrl, uri: path, contentType })
        attempt.patch({ status: 'finalizing' })
        const { status } = await api.finalizeGuanxiangPhoto({ ...session, photoAssetId, uploadGeneration })
        if (status === 'not_uploaded') throw new Error('the photo never arrived')
        // A photo overtaken during the upload stops here, before it could be staged over its
        // successor.
        if (!attempt.isCurrent()) return
        await api.stageGuanxiangPhoto({ ...session, photoAssetId, slot, side })
        // The slot may have been emptied since, as its user left the page and came back.
        attempt.patch({ status: 'accepted', photoAssetId })
      } catch (error) {
        // Only the current attempt may speak up, and an empty reason shows no toast.
        const reason = isLeftUndone(error) && attempt.isCurrent() && failureWords(error, '')
        if (reason) toast(reason)
        attempt.patch({ status: 'failed' })
      }
    },

    /** One photo that the user sent in the chat needn't be taken again. Of a palm nobody knows yet which hand it is. */
    async importFromChat(conversationId?: string) {
      const { branch, items, pendingSeedFileIds, seededUnboundPhoto } = capture.getState()
      // ['f1'] is imported; with ['f1', 'f2'] others is not empty and the user has to choose.
      const [fileId, ...others] = pendingSeedFileIds
      const [first] = items
      const isUntouched = !seededUnboundPhoto && items.every(({ status }) => status === 'empty')
      if (!fileId || others.length > 0 || !first || !isUntouched) return
      if (branch === 'face') await importFirst({ fileId, conversationId }, first)
      // Then it is taken by hand.
      else await importPalm({ fileId, conversationId }).catch(() => {})
    },

    async bindPalm(side: 'left' | 'right') {
      const {
        items,
        seededUnboundPhoto: photoAssetId,
        seededPhotoUri,
        setSeededUnboundPhoto,
      } = capture.getState()
      const hand = items.find(item => item.side === side)
      if (!hand || !photoAssetId) return
      // A picture whose upload failed counts as well, because its localUri is still there.
      if (hand.localUri || hand.status === 'accepted') {
        toast('这只手已有照片，如需替换请先删除')
        return
      }
      const attempt = begin(hand)
      attempt.patch({ status: 'uploading' })
      try {
        await api.stageGuanxiangPhoto({ ...currentSession(), photoAssetId, slot: hand.slot, side })
        if (!attempt.isCurrent()) return
        attempt.patch({ status: 'accepted', photoAssetId, localUri: seededPhotoUri })
        // Cleared only after staging has succeeded; until then the photo remains available for
        // another try.
        setSeededUnboundPhoto(null)
      } catch {
        if (!attempt.isCurrent()) return
        attempt.patch({ status: 'empty' })
        toast('确认失败，请重试')
      }
    },

    /** The server learns which hand each photo shows. */
    async stageHands() {
      // Sends the sides as the items hold them now, after any swap, and skips slots without a
      // photo. One failure rejects the whole, though other photos may have been staged already; a
      // repeat sends all of them again.
      const session = currentSession()
      await Promise.all(
        capture
          .getState()
          .items.map(
            ({ photoAssetId, slot, side }) =>
              photoAssetId && api.stageGuanxiangPhoto({ ...session, photoAssetId, slot, side }),
          ),
      )
    },
  }
}

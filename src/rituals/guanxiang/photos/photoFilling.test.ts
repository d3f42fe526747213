/*
 * Runs the photo filling on a real capture store with a server made of plain functions. Each test
 * gets its own set from startCapture: staged lists what reached a slot on the server, log lists
 * toasts and used chat photos. Holding back the server's answers lets a test start a rival photo
 * or change the session in the middle of an upload.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { createGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { createPhotoFilling, type TakenPhoto } from './createPhotoFilling.ts'
import { photoContentType } from './photoContentType.ts'

/**
 * The empty type leaves the choice to the file's ending, and the size must be above zero or take
 * refuses the photo.
 */
const photo = (name: string): TakenPhoto => ({ path: `blob:${name}`, name: `${name}.jpg`, type: '', size: 9 })
/**
 * A timer fires only after the waiting promise callbacks have run, so chains of settled promises
 * are through by then.
 */
const settle = () => new Promise<void>(resolve => setTimeout(resolve))

/** The photos of a face or of two palms, and a server that stages them when the test lets it. */
function startCapture(branch: 'face' | 'palm', chatPhotos: string[] = []) {
  const capture = createGuanxiangCaptureStore()
  capture.getState().setPendingSeedFileIds(chatPhotos)
  capture.getState().startBranch(branch)
  capture.getState().setSession('session-1', 'space')
  const staged: string[] = []
  // The functions below read these fields when called, so a test can change the answers between
  // two photos.
  const server = { finalized: 'uploaded', hold: Promise.resolve(), refusal: null as Error | null }
  const log: string[] = []
  const filling = createPhotoFilling({
    capture,
    api: {
      async presignGuanxiangPhoto() {
        if (server.refusal) throw server.refusal
        // Photos taken by hand are all 'own' and those of the chat 'chat-' plus their file id, so
        // the results show where a photo came from.
        return { photoAssetId: 'own', uploadUrl: '/up', uploadGeneration: 1 }
      },
      finalizeGuanxiangPhoto: async () => ({ status: server.finalized }),
      async ingestGuanxiangPhotoFromAttachment({ attachmentFileId }) {
        await server.hold
        return { photoAssetId: `chat-${attachmentFileId}` }
      },
      getChatAttachmentImageUrl: async ({ fileId }) => ({ downloadUrl: `/files/${fileId}` }),
      async stageGuanxiangPhoto({ photoAssetId, side, sessionId }) {
        if (photoAssetId === 'refused') throw new Error()
        staged.push(`${photoAssetId} ${side} ${sessionId}`)
      },
    },
    upload: async () => server.hold,
    onChatPhotoUsed: fileId => log.push(`used ${fileId}`),
    toast: text => log.push(text),
  })
  const slots = () => capture.getState().items.map(({ status, photoAssetId }) => [status, photoAssetId])
  return { capture: capture.getState, filling, slots, server, staged, log }
}
const front = { slot: 'face_front', side: 'none' } as const

/** Keeps the server's answers back until it is called. */
function holdBack(server: { hold: Promise<void> }) {
  // The promise runs its callback at once, so the real release is in place before holdBack
  // returns.
  let release = () => {}
  server.hold = new Promise(resolve => {
    release = resolve
  })
  return async () => {
    release()
    await settle()
  }
}

test('a photo that never arrived can be taken again', async () => {
  const { filling, slots, server, staged } = startCapture('face')
  server.finalized = 'not_uploaded'
  await filling.take(front, photo('a'))
  // Nothing was staged, because 'not_uploaded' ends the attempt before that step.
  expect([slots()[0]?.[0], staged]).toEqual(['failed', []])
  server.finalized = 'uploaded'
  await filling.take(front, photo('b'))
  expect([slots()[0], staged]).toEqual([['accepted', 'own'], ['own none session-1']])
})

test('a refused photo tells why, and a file that is no photo leaves the slot as it is', async () => {
  const { filling, slots, server, log } = startCapture('face')
  server.refusal = new HttpError('http', 'HTTP 400', { status: 400, body: { message: '照片太大了' } })
  await filling.take(front, photo('a'))
  expect([slots()[0]?.[0], log]).toEqual(['failed', ['照片太大了']])
  server.refusal = null
  await filling.take(front, photo('b'))
  // The type is checked before a new attempt begins, so the photo accepted before stays in place.
  await filling.take(front, { ...photo('c'), type: 'application/pdf' })
  expect([slots()[0]?.[0], log.at(-1)]).toEqual(['accepted', '这不是照片，请重新选择'])
})

test('a photo of the chat gives way to one that is taken by hand meanwhile', async () => {
  const { filling, slots, server, staged, log } = startCapture('face', ['f1'])
  const release = holdBack(server)
  // Neither call is awaited: the import starts first and hangs at the server, then the photo by
  // hand becomes the newest for the slot. Once released, the import finds itself outdated, so it
  // is neither staged nor logged as used.
  const imported = filling.importFromChat()
  const own = filling.take(front, photo('a'))
  await release()
  await Promise.all([imported, own])
  expect([slots()[0], staged, log]).toEqual([['accepted', 'own'], ['own none session-1'], []])
})

test('a new session begins without photos, and late ones of the old session stay out', async () => {
  const { capture, filling, slots, server, staged } = startCapture('face', ['f1'])
  const release = holdBack(server)
  const late = filling.take(front, photo('a'))
  // The upload is still held when the session changes, so the photo is dropped before staging.
  capture().setSession('session-2', 'space')
  await release()
  await late
  expect([slots()[0], staged]).toEqual([['empty', undefined], []])
  // What the user sent in the chat needn't be sent again.
  await filling.importFromChat()
  // The id from the chat has outlived the change of session, and the slot is empty again, so the
  // import goes ahead.
  expect(slots()[0]).toEqual(['accepted', 'chat-f1'])
})

test('of a palm from the chat the user says which hand it is', async () => {
  const { capture, filling, slots, log, staged } = startCapture('palm', ['f1'])
  // Only with a conversation is the picture's address asked for, and seededPhotoUri depends on it.
  await filling.importFromChat('main')
  expect(capture()).toMatchObject({ seededUnboundPhoto: 'chat-f1', seededPhotoUri: '/files/f1' })
  await filling.take({ slot: 'palm', side: 'left' }, photo('left'))
  // The left hand already has a photo, so this only shows the toast and the palm stays free for
  // the right.
  await filling.bindPalm('left')
  await filling.bindPalm('right')
  expect(slots()).toEqual([
    ['accepted', 'own'],
    ['accepted', 'chat-f1'],
  ])
  expect(log).toEqual(['used f1', '这只手已有照片，如需替换请先删除'])
  capture().swapHands()
  await filling.stageHands()
  // After the swap the left slot holds the photo from the chat. The last two entries are those of
  // stageHands, in the order of the items.
  expect(staged.slice(-2)).toEqual(['chat-f1 left session-1', 'own right session-1'])
})

test('a photo that arrives after its user has left and come back counts', async () => {
  const { capture, filling, slots, server } = startCapture('face')
  const release = holdBack(server)
  const late = filling.take(front, photo('a'))
  // Lets the photo get past presigning, so that it waits in the upload when the store is reset.
  await settle()
  capture().reset()
  capture().startBranch('face')
  capture().setSession('session-1', 'space')
  await release()
  await late
  // The id is there although the reset had emptied the slot, because take writes it once more on
  // acceptance.
  expect(slots()[0]).toEqual(['accepted', 'own'])
})

test('several photos of the chat are left to the user', async () => {
  const { filling, slots } = startCapture('face', ['f1', 'f2'])
  await filling.importFromChat()
  expect(slots()[0]?.[0]).toBe('empty')
})

// The ending is read without regard to case, a name without an ending counts as JPEG, and a given
// type wins over the ending.
test.each([
  ['IMG_1.HEIC', '', 'image/heic'],
  ['scan', '', 'image/jpeg'],
  ['photo.jpg', 'image/png', 'image/png'],
])('%s of type "%s" is sent as %s', (name, type, sent) => {
  expect(photoContentType(name, type)).toBe(sent)
})

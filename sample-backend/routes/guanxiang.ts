/*
 * Takes a session of face or palm photos from its start to a finished report. Photos enter as new
 * uploads or from chat attachments, are staged into slots, and must be complete before the session
 * can be submitted. No timer runs after that: `taskStatus` works out the state from the time since
 * submission, and the first poll past the last state makes the report.
 */
import { type Context, Hono } from 'hono'
import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { type FaceSession, hasRequiredPhotos, photosOf } from '../core/FaceSession.ts'
import { ownUrl } from '../core/ownUrl.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { faceReportFor } from '../reports/faceReportFor.ts'

/** How long each state lasts before the next one. */
const STATES = [
  { state: 'queued', untilMs: 2000 },
  { state: 'analyzing', untilMs: 6000 },
  { state: 'rendering', untilMs: 9000 },
]

type Call = Context<BackendEnv>

export const guanxiangRoutes = new Hono<BackendEnv>()
  .get('/admission', c => c.json<Answer<'getGuanxiangAdmission'>>({ busy: photoTrouble(c) === 'busy' }))
  .post('/consent/grant', c => c.json({ granted: true }))
  .post('/sessions', async c => {
    const { chat, faceSessions } = c.get('account')
    const body = await readBody(c)
    const session: FaceSession = {
      id: `face-${newClientId()}`,
      branch: body.branch === 'palm' ? 'palm' : 'face',
      conversationId: textOf(body.conversationId),
      subjectRef: textOf(body.subjectRef),
      photos: [],
      submittedAt: null,
      artifactId: null,
    }
    faceSessions.set(session.id, session)
    return c.json<Answer<'createGuanxiangSession'>>({ sessionId: session.id, spaceId: chat.workspaceId })
  })
  .post('/sessions/:session/photos/presign', async c => {
    // Called for its refusal alone: an unknown session throws before a file is added to the store.
    sessionOf(c)
    const { contentType } = await readBody(c)
    // An empty file is stored first because the upload address needs its id. Until bytes arrive
    // under that id, finalizing answers 'not_uploaded'.
    const file = c.get('account').files.add(new Uint8Array(), textOf(contentType) || 'image/jpeg')
    const uploadUrl = ownUrl(c, `/uploads/${file.id}`)
    return c.json<Answer<'presignGuanxiangPhoto'>>({ photoAssetId: file.id, uploadUrl, uploadGeneration: 1 })
  })
  .post('/sessions/:session/photos/ingest-from-attachment', async c => {
    sessionOf(c)
    const source = c.get('account').files.find(requiredText(await readBody(c), 'attachmentFileId'))
    if (!source) throw refusal(404, 'ATTACHMENT_NOT_FOUND', '没有找到这张照片')
    // The attachment's own file id serves as the photo id, so this route adds no second file.
    return c.json<Answer<'ingestGuanxiangPhotoFromAttachment'>>({ photoAssetId: source.id })
  })
  .post('/sessions/:session/photos/:photo/finalize', c => {
    const photo = c.get('account').files.find(c.req.param('photo'))
    const isThere = photo !== undefined && photo.bytes.length > 0 && photoTrouble(c) !== 'notUploaded'
    return c.json<Answer<'finalizeGuanxiangPhoto'>>({ status: isThere ? 'uploaded' : 'not_uploaded' })
  })
  .post('/sessions/:session/staging', async c => {
    const session = sessionOf(c)
    const body = await readBody(c)
    const photo = {
      id: requiredText(body, 'photoAssetId'),
      slot: textOf(body.slot),
      side: textOf(body.side) || 'none',
    }
    // Slot and side together identify a photo. Staging one for a pair that is already taken
    // replaces the earlier photo instead of adding to it, and a missing side counts as 'none', so
    // two photos of one slot without a side also replace each other.
    const isSame = (other: typeof photo) => other.slot === photo.slot && other.side === photo.side
    session.photos = [...session.photos.filter(one => !isSame(one)), photo]
    return c.json({ staged: true })
  })
  .post('/sessions/:session/submit', c => {
    const session = sessionOf(c)
    if (!hasRequiredPhotos(session)) throw refusal(400, 'GUANXIANG_PHOTOS_MISSING', '照片还没有收齐')
    // Submitting again keeps the first time, so the progress doesn't start over.
    session.submittedAt ??= clock.now()
    return c.json<Answer<'submitGuanxiangSession'>>({ revisionId: `rev-${session.id}` })
  })
  .get('/sessions/:session/task-status', c =>
    c.json<Answer<'getGuanxiangTaskStatus'>>(taskStatus(c, sessionOf(c))),
  )

const photoTrouble = (c: Call) => c.get('account').switches.value('photos')

function sessionOf(c: Call): FaceSession {
  const session = c.get('account').faceSessions.get(c.req.param('session') ?? '')
  if (!session) throw refusal(404, 'GUANXIANG_SESSION_NOT_FOUND', '这次拍摄已经过期，请重新开始')
  return session
}

function taskStatus(c: Call, session: FaceSession) {
  const account = c.get('account')
  // A session that hasn't been submitted has no time behind it and therefore reads as 'queued'.
  const elapsed = clock.now() - (session.submittedAt ?? clock.now())
  // Takes the first state whose limit lies above the elapsed time, so `STATES` must stay in rising
  // order. 1999 ms is still 'queued', 2000 is 'analyzing', 7000 is 'rendering', and from 9000 on
  // none matches and the work counts as done.
  const running = STATES.find(({ untilMs }) => elapsed < untilMs)
  if (running) return { state: running.state }
  // Checked before the report is made, so rejected photos leave no report behind.
  if (photoTrouble(c) === 'contentRejected') return { state: 'failed_terminal', rejectedKind: 'content' }
  // Polls keep coming after the end, so the stored id makes sure that one session yields one
  // report; later polls just return the same id.
  if (!session.artifactId) {
    const report = faceReportFor(account, session.branch, session.subjectRef, session.conversationId)
    account.reports.unshift({ ...report, photos: photosOf(session) })
    session.artifactId = report.artifactId
  }
  return { state: 'completed', artifactId: session.artifactId }
}

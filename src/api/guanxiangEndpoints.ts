/*
 * Wraps the guanxiang skill of a workspace in typed request methods. `createGuanxiangSession`
 * yields the `sessionId` on which the photo, staging, submit and status calls depend. A photo is
 * either presigned and finalized, or ingested from a chat attachment; both ways give a
 * `photoAssetId`, which staging then assigns to a slot. Nothing is kept between calls, so the
 * caller carries the ids from one to the next.
 */
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type { ApiCalls } from './apiCalls.ts'
import { given, path } from './requestParts.ts'

/**
 * The two ids make up the path; `skillId` and `branch` are sent again in the body of each photo,
 * staging and submit call.
 */
interface CaptureSession {
  spaceId: string
  sessionId: string
  skillId: string
  branch: GuanxiangBranch
}

export interface GuanxiangTaskStatus {
  /**
   * A plain string, so the compiler won't point out a state that a caller forgot to handle.
   */
  state: string
  /** Comes with "completed". */
  artifactId?: string | null
  /** "content": the photos were refused. */
  rejectedKind?: string | null
}

/**
 * Ends without a slash: whatever is appended must begin with one.
 */
export function guanxiangBase(spaceId: string): string {
  return path`/v1/workspaces/${spaceId}/skills/guanxiang`
}

/** Photos for a face or palm reading: a session is opened, filled slot by slot, and submitted. */
export function guanxiangEndpoints({ get, post }: ApiCalls) {
  // Asks for the two ids only, so that a whole `CaptureSession` fits as well as the bare pair of
  // the status call.
  const sessionPath = ({ spaceId, sessionId }: { spaceId: string; sessionId: string }) =>
    guanxiangBase(spaceId) + path`/sessions/${sessionId}`

  return {
    grantGuanxiangConsent: ({ spaceId, bodyVersion }: { spaceId: string; bodyVersion: string }) =>
      post<unknown>(`${guanxiangBase(spaceId)}/consent/grant`, { bodyVersion }),
    // Awaits without returning, so the caller learns of success or failure but gets no body.
    revokeGuanxiangConsent: async ({ spaceId }: { spaceId: string }) => {
      await post(`${guanxiangBase(spaceId)}/consent/revoke`, {})
    },
    getGuanxiangConsentStatus: ({ spaceId }: { spaceId: string }) =>
      get<unknown>(`${guanxiangBase(spaceId)}/consent/status`),
    getGuanxiangAdmission: ({ spaceId }: { spaceId: string }) =>
      get<{ busy?: boolean }>(`${guanxiangBase(spaceId)}/admission`),

    // The answer is typed with the two ids only: the caller must hold on to `skillId` and `branch`
    // for the calls that follow.
    createGuanxiangSession: ({
      spaceId,
      skillId,
      branch,
      conversationId,
      subjectRef,
    }: Omit<CaptureSession, 'sessionId'> & { conversationId?: string; subjectRef?: string }) =>
      post<{ sessionId: string; spaceId: string }>(`${guanxiangBase(spaceId)}/sessions`, {
        skillId,
        branch,
        ...given({ conversationId, subjectRef }),
      }),

    // Sends the size of the picture, not the picture, and gets an `uploadUrl` for it. Keep
    // `uploadGeneration` as it came, string or number: `finalizeGuanxiangPhoto` needs it together
    // with the `photoAssetId`.
    presignGuanxiangPhoto: ({
      contentLength,
      contentType,
      ttlSeconds,
      ...session
    }: CaptureSession & { contentLength: number; contentType?: string; ttlSeconds?: number }) =>
      post<{ photoAssetId: string; uploadUrl: string; uploadGeneration: string | number }>(
        `${sessionPath(session)}/photos/presign`,
        {
          skillId: session.skillId,
          branch: session.branch,
          contentLength,
          ...given({ contentType, ttlSeconds }),
        },
      ),
    /** "not_uploaded": the picture never arrived. */
    finalizeGuanxiangPhoto: ({
      photoAssetId,
      uploadGeneration,
      ...session
    }: CaptureSession & { photoAssetId: string; uploadGeneration: string | number }) =>
      post<{ status: string }>(sessionPath(session) + path`/photos/${photoAssetId}/finalize`, {
        skillId: session.skillId,
        branch: session.branch,
        uploadGeneration,
      }),
    /** Takes a picture that the user already sent in the chat. */
    ingestGuanxiangPhotoFromAttachment: ({
      attachmentFileId,
      ...session
    }: CaptureSession & { attachmentFileId: string }) =>
      post<{ photoAssetId: string }>(`${sessionPath(session)}/photos/ingest-from-attachment`, {
        skillId: session.skillId,
        branch: session.branch,
        attachmentFileId,
      }),
    // Takes the `photoAssetId` of a presigned or ingested photo; `slot` and `side` are required,
    // `target` isn't.
    stageGuanxiangPhoto: ({
      photoAssetId,
      slot,
      side,
      target,
      ...session
    }: CaptureSession & { photoAssetId: string; slot: string; side: string; target?: string }) =>
      post<unknown>(`${sessionPath(session)}/staging`, {
        skillId: session.skillId,
        branch: session.branch,
        photoAssetId,
        slot,
        side,
        ...given({ target }),
      }),

    // Gives a `revisionId`, not the finished reading: how the work goes is told by
    // `getGuanxiangTaskStatus` for the same space and session.
    submitGuanxiangSession: ({
      mode,
      analysisContext,
      subjectAuthAttestation,
      ...session
    }: CaptureSession & { mode: string; analysisContext: object; subjectAuthAttestation?: object }) =>
      post<{ revisionId: string }>(`${sessionPath(session)}/submit`, {
        skillId: session.skillId,
        branch: session.branch,
        mode,
        analysisContext,
        ...given({ subjectAuthAttestation }),
      }),
    // Asks once per call; waiting for the end, and giving up, is left to the caller.
    getGuanxiangTaskStatus: (session: { spaceId: string; sessionId: string }) =>
      get<GuanxiangTaskStatus>(`${sessionPath(session)}/task-status`),
  }
}

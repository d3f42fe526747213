/*
 * Builds the request from the capture store and sends it once the screen mounts. The revision id
 * that comes back is written to the store, where it also keeps a later visit from submitting
 * again. A failure stays in the hook as text, together with whether trying again makes sense.
 */
import { useEffect, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import { sendTwice } from '@/api/failures/sendTwice.ts'
import { clock } from '@/shared/clock.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import { type GuanxiangCaptureState, useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'

const GUANXIANG_ATTESTATION_BODY_VERSION = 1

type Submission = Parameters<typeof quietApiClient.submitGuanxiangSession>[0]

/**
 * Gives null if the space, session, branch or sex is missing. The age may be absent; it is
 * compared with undefined, so an age of 0 would still be sent.
 */
export function submissionOf(capture: GuanxiangCaptureState, now: Date): Submission | null {
  const { spaceId, sessionId, branch, analysisContext, subjectRole, subjectAuthAttestation } = capture
  const { sex, actualAge } = analysisContext
  if (!spaceId || !sessionId || !branch || !sex) return null
  return {
    spaceId,
    sessionId,
    branch,
    skillId: GUANXIANG_SKILL_ID,
    mode: 'ritual',
    analysisContext: { sex, ...(actualAge !== undefined && { actualAge }) },
    ...(subjectRole === 'contact' &&
      subjectAuthAttestation && {
        subjectAuthAttestation: {
          declared: true,
          at: now.toISOString(),
          bodyVersion: GUANXIANG_ATTESTATION_BODY_VERSION,
        },
      }),
  }
}

/** Hands the photos in when the screen opens. */
export function useGuanxiangSubmission() {
  const { isRunning, run } = useOneAtATime()
  const [failure, setFailure] = useState<{ text: string; canRetry: boolean } | null>(null)

  async function submit() {
    const capture = useGuanxiangCaptureStore.getState()
    if (capture.submittedRevisionId) return
    const submission = submissionOf(capture, new Date(clock.now()))
    // Trying again would meet the same gaps, so no retry is offered.
    if (!submission) return setFailure({ text: '提交信息不完整,请返回核对。', canRetry: false })
    setFailure(null)
    try {
      const { revisionId } = await sendTwice(() => quietApiClient.submitGuanxiangSession(submission))
      const { sessionId, setSubmitted } = useGuanxiangCaptureStore.getState()
      // The session may have changed during the request; a late id must not mark the new one as
      // submitted.
      if (sessionId === submission.sessionId) setSubmitted(revisionId)
    } catch (error) {
      setFailure({ text: failureWords(error, '提交失败,请稍后再试。'), canRetry: !isRefusal(error) })
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each visit of the screen
  useEffect(() => void run(submit), [])

  // An earlier failure is hidden while a new attempt runs, so the waiting screen returns.
  return { failure: isRunning ? null : failure, retry: () => void run(submit) }
}

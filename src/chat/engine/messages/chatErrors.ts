import { httpErrorBodyCode } from '@/api/failures/httpErrorBody.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { asPlainObject } from '@/shared/values.ts'

/** The user closed a picker: no failure to speak of. */
export function isCancelError(error: unknown): boolean {
  const { errMsg, message } = asPlainObject(error) ?? {}
  return /cancel|取消/i.test(String(error instanceof Error ? error.message : (errMsg ?? message ?? error)))
}

/** The recording held no words. */
export const isNoSpeechError = (error: unknown) => httpErrorBodyCode(error) === 'VOICE_STT_NO_SPEECH'

export function isAbortError(error: unknown): boolean {
  return error instanceof HttpError
    ? error.kind === 'abort'
    : error instanceof Error && error.name === 'AbortError'
}

/** No more conversations fit. */
export function isConversationQuotaExceeded(error: unknown): boolean {
  const isConflict = error instanceof HttpError && error.status === 409
  return isConflict && httpErrorBodyCode(error) === 'CHAT_CONVERSATION_QUOTA_EXCEEDED'
}

/** The server has waited too long for an answer, and knows its question no more. */
export const isQuestionExpired = (error: unknown) => error instanceof HttpError && error.status === 404

/** What the user is told when an answer to the master couldn't be sent. */
export const ritualSubmitFailureText = (error: unknown) =>
  isQuestionExpired(error) ? '这一卦等候太久,已经歇下了 —— 重新起一卦吧' : '提交失败,请重试'

import { httpErrorMessage } from '@/api/failures/httpErrorBody.ts'
import { HttpError } from '@/shared/HttpError.ts'

const DEFAULT_NOTICE = '该账号已被封禁，暂无法使用对话功能。'

/** The reason that the server gives behind its mark, else a general notice. */
export function bannedNoticeText(error: unknown): string {
  if (!(error instanceof HttpError)) return DEFAULT_NOTICE
  const [, reason = ''] = /ACCOUNT_BANNED(.*)/s.exec(httpErrorMessage(error)) ?? []
  return reason.replace(/^[:：]\s*/, '').trim() || DEFAULT_NOTICE
}

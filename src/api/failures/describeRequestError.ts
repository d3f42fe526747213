import { HttpError } from '@/shared/HttpError.ts'
import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'

export const NETWORK_ERROR_TEXT = '网络连接异常，请稍后重试'
export const TIMEOUT_ERROR_TEXT = '请求超时，请稍后重试'
export const SERVICE_ERROR_TEXT = '服务暂时不可用，请稍后重试'

/** The sentence a page shows for a failed request; `fallback` is its own wording for the unexplained case. */
export function describeRequestError(error: unknown, fallback: string): string {
  if (!(error instanceof HttpError)) return error instanceof Error && error.message ? error.message : fallback
  const message = asPlainObject(error.body)?.message
  if (isText(message)) return message
  if (typeof message === 'object' && message !== null) return JSON.stringify(message)
  if (error.kind === 'network') return NETWORK_ERROR_TEXT
  if (error.kind === 'timeout') return TIMEOUT_ERROR_TEXT
  return fallback
}

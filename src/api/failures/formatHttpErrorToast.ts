/*
 * Words a failed request for a toast: a friendly sentence with a code for users, the bare facts
 * for developers.
 */
import type { HttpError } from '@/shared/HttpError.ts'
import { NETWORK_ERROR_TEXT, SERVICE_ERROR_TEXT, TIMEOUT_ERROR_TEXT } from './describeRequestError.ts'
import { bodyCode, httpErrorMessage } from './httpErrorBody.ts'

const CODE_BY_KIND = {
  http: 'UNKNOWN_ERROR',
  timeout: 'REQUEST_TIMEOUT',
  network: 'NETWORK_ERROR',
  abort: 'REQUEST_ABORTED',
} as const

export function formatHttpErrorToast(error: HttpError, { dev }: { dev: boolean }): string {
  const { kind, status } = error
  // The server's own code wins, then the status, then the kind: a 502 with the code DOWN gives
  // DOWN, a bare 500 gives HTTP_500.
  const code = bodyCode(error.body) ?? (status === undefined ? CODE_BY_KIND[kind] : `HTTP_${status}`)
  if (!dev) return `${friendlyText(error)}（错误码：${code}）`
  return `[${code}] ${kind === 'http' ? `HTTP ${status}` : kind}: ${httpErrorMessage(error)}`
}

function friendlyText(error: HttpError): string {
  if (error.kind === 'network') return NETWORK_ERROR_TEXT
  if (error.kind === 'timeout') return TIMEOUT_ERROR_TEXT
  // From 500 up the server's message is withheld from users.
  if (error.status !== undefined && error.status < 500) return httpErrorMessage(error) || '请求失败'
  return SERVICE_ERROR_TEXT
}

/*
 * Finds a message and, where there is one, a stack in whatever was thrown. extractErrorInfo
 * searches errors, texts and plain objects, following "reason" inwards. If it finds no message,
 * describeNonError writes one from the original value.
 */
import { isText } from '@/shared/isText.ts'
import { isPlainObject } from '@/shared/values.ts'
import { redactProperty } from './redactLogText.ts'

const MAX_REASON_DEPTH = 3
const MAX_SERIALIZED_LENGTH = 256

export interface ClientErrorInfo {
  message?: string
  stack?: string
}

/** A message for anything that can be thrown or rejected with. */
export function normalizeClientError(value: unknown): ClientErrorInfo {
  const info = extractErrorInfo(value, 0)
  return { ...info, message: info.message ?? describeNonError(value) }
}

function extractErrorInfo(value: unknown, depth: number): ClientErrorInfo {
  if (value instanceof Error) return { message: value.message || value.name || 'Error', stack: value.stack }
  if (typeof value === 'string') return value ? { message: value } : {}
  if (!isPlainObject(value)) return {}

  const { reason, errMsg, message } = value
  const stack = typeof value.stack === 'string' ? value.stack : undefined
  // An Error inside wins over the message of its wrapper: a reason "inner" beside a message
  // "outer" gives "inner".
  if (reason instanceof Error) return withStack(extractErrorInfo(reason, depth), stack)
  if (isText(errMsg)) return { message: errMsg + errorNumber(value), stack }
  if (isText(message)) return { message, stack }
  // The depth limit also ends cycles that run through several objects; the comparison catches only
  // a direct one.
  if (reason == null || reason === value || depth >= MAX_REASON_DEPTH) return { stack }
  return withStack(extractErrorInfo(reason, depth + 1), stack)
}

function withStack(info: ClientErrorInfo, stack: string | undefined): ClientErrorInfo {
  // The inner stack is closer to the failure, so the outer one only fills a gap.
  return { ...info, stack: info.stack ?? stack }
}

function errorNumber({ errno, errCode }: Record<string, unknown>): string {
  // A number 0 is kept, because only null and undefined count as missing.
  const number = errno ?? errCode
  return number == null ? '' : ` (errno ${number})`
}

function describeNonError(value: unknown): string {
  if (value === null || value === undefined) return `non-error: ${value}`
  if (value === '') return 'non-error (string): <empty>'
  // A symbol would throw inside the template text below, and a function would spill its source.
  if (typeof value === 'symbol' || typeof value === 'function') return `non-error (${typeof value})`
  if (typeof value !== 'object') return `non-error (${typeof value}): ${value}`
  return `non-error (${constructorName(value)}): ${serialized(value)}`
}

function constructorName(value: object): string {
  try {
    // Without a prototype there is no constructor, so reading its name throws.
    return value.constructor.name || 'Object'
  } catch {
    return 'Object'
  }
}

function serialized(value: object): string {
  try {
    // Redacted while it is written, before the cut, so a shortened text holds no half-redacted
    // value.
    return JSON.stringify(value, redactProperty).slice(0, MAX_SERIALIZED_LENGTH)
  } catch {
    return `[unserializable] ${stringForm(value)}`.trimEnd()
  }
}

function stringForm(value: object): string {
  try {
    return String(value).slice(0, MAX_SERIALIZED_LENGTH)
  } catch {
    return ''
  }
}

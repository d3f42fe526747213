/*
 * Checks the element ids of messages and how errors are told apart: a closed picker, an aborted
 * request, an expired question.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { isAbortError, isCancelError, ritualSubmitFailureText } from './chatErrors.ts'
import { messageDomId } from './messageDomId.ts'

test('every message has an element id of its own', () => {
  expect(messageDomId('run:1/a')).toMatch(/^tv-chat-message-run_1_a-[0-9a-z]+$/)
  // Both ids read run_1 once their marks are replaced, so only the suffix keeps them apart.
  expect(messageDomId('run:1')).not.toBe(messageDomId('run/1'))
  expect(messageDomId('')).toBe('tv-chat-message-m-45h')
})

test('failures that are none, and one that has its own words', () => {
  expect(isCancelError({ errMsg: 'chooseImage:fail Cancel' })).toBe(true)
  expect(isCancelError(new Error('断线'))).toBe(false)
  expect(isAbortError(new HttpError('abort', 'aborted'))).toBe(true)
  // Aborts come in two shapes, the app's own error and the platform's.
  expect(isAbortError(new DOMException('', 'AbortError'))).toBe(true)
  expect(ritualSubmitFailureText(new HttpError('http', 'HTTP 404', { status: 404 }))).toContain('重新起一卦')
})

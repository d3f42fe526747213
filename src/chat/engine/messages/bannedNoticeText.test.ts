/*
 * Checks that the reason behind the server's mark is shown without colon or spaces, and that the
 * general notice stands in for none.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { bannedNoticeText } from './bannedNoticeText.ts'

test.each([
  { body: { message: 'ACCOUNT_BANNED： 多次辱骂' }, notice: '多次辱骂' },
  { body: { code: 'ACCOUNT_BANNED' }, notice: '该账号已被封禁，暂无法使用对话功能。' },
])('the notice of $body is $notice', ({ body, notice }) => {
  expect(bannedNoticeText(new HttpError('http', 'HTTP 403', { status: 403, body }))).toBe(notice)
})

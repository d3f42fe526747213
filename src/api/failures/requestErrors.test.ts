/*
 * Checks how failed requests are worded and sorted, using hand-made `HttpError`s, so no request is
 * sent. The tables pair an error with its exact text: whoever rewords a message has to change the
 * matching rows too.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { describeRequestError } from './describeRequestError.ts'
import { describeSubscriptionChangeError } from './describeSubscriptionChangeError.ts'
import { formatHttpErrorToast } from './formatHttpErrorToast.ts'
import { isRefusal } from './requestFailures.ts'

/**
 * Gives the error a status, as an answer from the server has; the errors built without one below
 * stand for requests that got no answer.
 */
const answered = (status: number, body?: unknown) => new HttpError('http', `HTTP ${status}`, { status, body })

// The order of the checks shows here: a sentence in the body beats the kind, so 余额不足 appears
// although the kind is 'network'. An abort has no text of its own and takes the fallback.
test.each([
  [
    'the server’s sentence, also offline',
    new HttpError('network', 'x', { body: { message: '余额不足' } }),
    '余额不足',
  ],
  ['a structured message as it came', answered(400, { message: { a: 1 } }), '{"a":1}'],
  [
    'no sentence, offline',
    new HttpError('network', 'Failed to fetch', { body: { message: '' } }),
    '网络连接异常，请稍后重试',
  ],
  ['a time-out', new HttpError('timeout', 'request timeout'), '请求超时，请稍后重试'],
  ['an unexplained failure', answered(500), '没写成'],
  ['a cancelled request', new HttpError('abort', 'Request aborted'), '没写成'],
  ['an error of the program', new Error('invalid payload'), 'invalid payload'],
  ['a thrown text', 'oops', '没写成'],
])('a page says: %s', (_, error, text) => {
  expect(describeRequestError(error, '没写成')).toBe(text)
})

// 'toString' proves that a name inherited from `Object.prototype` isn't taken for a known code.
test.each([
  ['BILLING_SUBSCRIPTION_UPGRADE_NOT_APPLICABLE', '当前档位权益已高于该档,无需升级'],
  ['BILLING_PENDING_PLAN_SWITCH_EXISTS', '已有变更在处理中,请稍后再试'],
  ['COMMON_NOT_FOUND', null],
  ['BILLING_SUBSCRIPTION_UPGRADE_QUOTE_INTEGRITY_BLOCKED', '暂时无法核算升级价格，升级暂不可用'],
  ['toString', '换档失败'],
  [undefined, '换档失败'],
])('a plan change refused with %s says %s', (code, text) => {
  // The body also carries the message 别的话, which must not come through: the code alone decides.
  expect(describeSubscriptionChangeError(answered(409, { code, message: '别的话' }), '换档失败')).toBe(text)
})

// The 502 row keeps its code but loses its message, while the 404 row keeps both.
test.each([
  [answered(500), '服务暂时不可用，请稍后重试（错误码：HTTP_500）'],
  [answered(502, { code: 'DOWN', message: 'stack trace' }), '服务暂时不可用，请稍后重试（错误码：DOWN）'],
  [answered(404, { code: 'GONE', message: '找不到了' }), '找不到了（错误码：GONE）'],
  [answered(404), 'HTTP 404（错误码：HTTP_404）'],
  [new HttpError('network', 'Failed to fetch'), '网络连接异常，请稍后重试（错误码：NETWORK_ERROR）'],
  [new HttpError('timeout', 'request timeout'), '请求超时，请稍后重试（错误码：REQUEST_TIMEOUT）'],
])('the toast of a failed request: %s', (error, text) => {
  expect(formatHttpErrorToast(error, { dev: false })).toBe(text)
})

test('nothing is turned down by a server that is busy, or has not heard it all', () => {
  // 408 and 429 drop out although they are below 500, since the same request may succeed later.
  const refused = [400, 401, 404, 408, 409, 429, 500, 503].filter(status => isRefusal(answered(status)))
  expect(refused).toEqual([400, 401, 404, 409])
})

test('developers see the bare facts', () => {
  expect(formatHttpErrorToast(answered(404, { message: '找不到了' }), { dev: true })).toBe(
    '[HTTP_404] HTTP 404: 找不到了',
  )
  expect(formatHttpErrorToast(new HttpError('network', 'Failed to fetch'), { dev: true })).toBe(
    '[NETWORK_ERROR] network: Failed to fetch',
  )
})

// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import {
  type HttpRequest,
  httpClient,
  setHttpErrorHandler,
  setHttpUnauthorizedHandler,
} from './httpClient.ts'

const URL = 'https://api.example/api/v1/things'
/**
 * Shared by all tests and reset before each one; the helpers below read its recorded calls.
 */
const fetchMock = vi.fn<typeof fetch>()
/**
 * Hooks and callers write here in the order in which they run, so one comparison checks both who
 * was told and when.
 */
const told: string[] = []

// The hooks live in the client's module, not in a request, so a hook set by one test would still
// be there in the next.
beforeEach(() => {
  vi.stubGlobal('fetch', fetchMock.mockReset())
  told.length = 0
  setHttpErrorHandler(error => void told.push(`error: ${error.message}`))
  setHttpUnauthorizedHandler(error => void told.push(`unauthorized: ${error.message}`))
})

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const get = (options: Partial<HttpRequest> = {}) =>
  httpClient.request({ url: URL, method: 'GET', ...options })
/**
 * Turns a rejection into a value and a success into null, so a request that wrongly succeeds fails
 * the matcher. It also handles the rejection at once, which matters where a test moves the clock
 * before it awaits.
 */
const failureOf = (outcome: Promise<unknown>) =>
  outcome.then(
    () => null,
    (error: unknown) => error,
  )
/**
 * Reads the first recorded call, so a test that sends several requests clears the mock in between.
 */
const sentUrl = () => fetchMock.mock.calls[0]?.[0]
const sentHeaders = () => fetchMock.mock.calls[0]?.[1]?.headers

/** Hangs like a dead connection, and rejects like the browser when it is aborted. */
function neverAnswers() {
  fetchMock.mockImplementation(
    (_url, init) =>
      new Promise((_resolve, reject) => {
        // Fires only for an abort that comes after this call: a signal that is aborted already
        // sends no event.
        init?.signal?.addEventListener('abort', () => reject(new DOMException('The user aborted a request.')))
      }),
  )
}

// Only undefined drops a parameter; false and null travel as words. An address that already has a
// "?" is continued with "&".
test.each([
  { query: undefined, url: URL, sent: URL },
  { query: { page: undefined }, url: URL, sent: URL },
  {
    query: { q: '命 书', page: 2, all: false, after: null },
    url: URL,
    sent: `${URL}?q=%E5%91%BD%20%E4%B9%A6&page=2&all=false&after=null`,
  },
  { query: { page: 2 }, url: `${URL}?sort=desc`, sent: `${URL}?sort=desc&page=2` },
])('the address becomes $sent', async ({ query, url, sent }) => {
  fetchMock.mockResolvedValue(new Response(''))
  await get({ url, query })
  expect(sentUrl()).toBe(sent)
})

test('a body is sent as JSON unless the caller names another type', async () => {
  // Builds a new Response for each call, because a body can be read only once.
  fetchMock.mockImplementation(async () => new Response(''))
  await get({ method: 'POST', body: { a: 1 } })
  expect(sentHeaders()).toEqual({ 'content-type': 'application/json' })
  // Forgets the calls but keeps the implementation, so the next request is the first call again.
  fetchMock.mockClear()
  await get({ method: 'POST', body: { a: 1 }, headers: { 'Content-Type': 'text/x-json' } })
  expect(sentHeaders()).toEqual({ 'Content-Type': 'text/x-json' })
  fetchMock.mockClear()
  await get()
  expect(sentHeaders()).toEqual({})
})

test('an answer brings its status, headers and data; an empty body brings no data', async () => {
  fetchMock.mockResolvedValueOnce(new Response('{"a":1}', { status: 201, headers: { 'X-Page': '2' } }))
  expect(await get()).toEqual({
    status: 201,
    headers: expect.objectContaining({ 'x-page': '2' }),
    data: { a: 1 },
  })
  fetchMock.mockResolvedValueOnce(new Response(''))
  // Checks that the key is absent; toEqual would also accept a key that holds undefined.
  expect(await get()).not.toHaveProperty('data')
})

test('a page in place of data is a lost connection, unless the caller wants a text', async () => {
  const page = '<html>Please sign in to this network</html>'
  fetchMock.mockImplementation(async () => new Response(page))
  expect(await failureOf(get({ method: 'POST' }))).toMatchObject({ kind: 'network' })
  expect(told).toHaveLength(1)
  expect(await get({ textAnswer: true })).toMatchObject({ data: page })
})

test('a refused request tells the hooks before the caller', async () => {
  fetchMock.mockResolvedValue(new Response('{"code":"GONE"}', { status: 401 }))
  // The finally callback runs when the client's promise settles, so "caller" marks the moment the
  // caller learns of the failure.
  const error = await failureOf(get().finally(() => told.push('caller')))
  expect(error).toBeInstanceOf(HttpError)
  expect(error).toMatchObject({ kind: 'http', message: 'HTTP 401', status: 401, body: { code: 'GONE' } })
  expect(told).toEqual(['unauthorized: HTTP 401', 'error: HTTP 401', 'caller'])
})

test('a hook that throws changes nothing for the caller', async () => {
  setHttpErrorHandler(() => {
    throw new Error('toast broke')
  })
  fetchMock.mockResolvedValue(new Response('', { status: 404 }))
  expect(await failureOf(get())).toMatchObject({ message: 'HTTP 404' })
})

test('a background request fails without telling any hook', async () => {
  fetchMock.mockResolvedValue(new Response('', { status: 401 }))
  expect(await failureOf(get({ quiet: true }))).toMatchObject({ status: 401 })
  expect(told).toEqual([])
})

// The words are matched in any case, and "abort" is looked for first: the last text contains both
// words and becomes an abort.
test.each([
  { text: 'Failed to fetch', kind: 'network' },
  { text: 'Connection TimeOut', kind: 'timeout' },
  { text: 'aborted after timeout', kind: 'abort' },
])('the failure "$text" is of the kind $kind', async ({ text, kind }) => {
  const cause = new TypeError(text)
  fetchMock.mockRejectedValue(cause)
  expect(await failureOf(get())).toMatchObject({ kind, message: text, cause })
  // Even the kind "abort" reaches the hook here, since silence depends on the caller's own signal
  // and not on the words.
  expect(told).toEqual([`error: ${text}`])
})

test('a request that gets no answer ends after a minute, as a time-out', async () => {
  vi.useFakeTimers()
  neverAnswers()
  const error = failureOf(get())
  // 59,999 ms plus the 1 ms below make exactly the 60,000 ms of the expected message.
  await vi.advanceTimersByTimeAsync(59_999)
  expect(told).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(await error).toMatchObject({ kind: 'timeout', message: 'request timeout 60000ms' })
  expect(told).toHaveLength(1)
})

test('a request cancelled by its caller tells no hook, whether before or while it runs', async () => {
  neverAnswers()
  const cancelled = { kind: 'abort', message: 'Request aborted' }
  expect(await failureOf(get({ signal: AbortSignal.abort() }))).toMatchObject(cancelled)
  expect(fetchMock).not.toHaveBeenCalled()

  const controller = new AbortController()
  const error = failureOf(get({ signal: controller.signal }))
  // The request has run synchronously past its own listener by now, so this abort is noticed.
  controller.abort()
  expect(await error).toMatchObject(cancelled)
  expect(told).toEqual([])
})

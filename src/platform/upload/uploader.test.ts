// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as delay } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiConfig } from '../http/apiConfig.ts'
import { setHttpErrorHandler } from '../http/httpClient.ts'
import { uploader } from './uploader.ts'

let server: Server
/**
 * Holds the address with its port, which is new for each test; `incoming.url` is only a path and
 * needs it to become a full URL.
 */
let origin = ''
let requests: Request[] = []
/**
 * What the server says next. Each test sets its own answer before it uploads.
 */
let answer: (request: Request) => Response | Promise<Response> = () => new Response()

beforeEach(async () => {
  requests = []
  server = createServer(async (incoming, outgoing) => {
    const chunks: Buffer[] = []
    for await (const chunk of incoming) chunks.push(chunk)
    const headers = new Headers(incoming.headers as Record<string, string>)
    // Rebuilt as a web `Request`, so that a test can read the form back with `formData()`. The
    // method is fixed, so tests can't learn from it which one was sent.
    const request = new Request(origin + incoming.url, {
      method: 'POST',
      headers,
      body: Buffer.concat(chunks),
    })
    // Recorded before the answer is worked out, so refused and delayed requests count as well.
    requests.push(request)
    const response = await answer(request)
    // Only status and text are passed on, so the uploader gets its JSON without a content type
    // that announces it.
    outgoing.writeHead(response.status).end(await response.text())
  })
  // Port 0 lets the system pick a free one, which can be read from `address()` only once the
  // server listens.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  apiConfig.baseUrl = `${origin}/api`
})

afterEach(() => {
  server.close()
  // The configuration is shared by the whole module; left in place, the refresh would also act in
  // the tests that follow.
  apiConfig.authRefresh = undefined
})

/**
 * Each call makes a new object URL. Its type, "audio/webm", is what the form's file part should
 * carry.
 */
const voice = () => URL.createObjectURL(new Blob(['声音'], { type: 'audio/webm' }))

test('a file travels as a form, with its own type and the fields beside it', async () => {
  answer = () => new Response('{"fileId":"f1"}')
  const { status, data } = await uploader.upload({
    url: `${origin}/files`,
    uri: voice(),
    name: 'voice-900ms.webm',
    formData: { kind: 'voice' },
  })
  expect({ status, data }).toEqual({ status: 200, data: { fileId: 'f1' } })
  const form = await requests[0]?.formData()
  const file = form?.get('file') as File
  expect([form?.get('kind'), file.name, file.type, await file.text()]).toEqual([
    'voice',
    'voice-900ms.webm',
    'audio/webm',
    '声音',
  ])
})

// An empty body must come out as null, not undefined, and a text that isn't JSON stays as it is.
test.each([
  { body: '', data: null },
  { body: 'stored', data: 'stored' },
])('the answer "$body" gives $data', async ({ body, data }) => {
  answer = () => new Response(body)
  expect(await uploader.upload({ url: origin, uri: voice() })).toMatchObject({ data })
})

test('an expired token is renewed once for all uploads, each of which is sent again', async () => {
  const session = { accessToken: 'new', refreshToken: 'r2', actor: { tavikUserId: 'u', boundOrgId: null } }
  const onSessionRefreshed = vi.fn()
  // The session number stays at 1, as it does while the same login lasts.
  apiConfig.authRefresh = { sessionNumber: () => 1, getRefreshToken: () => 'r1', onSessionRefreshed }
  answer = async request => {
    if (request.url.endsWith('/session/refresh')) {
      // Late enough for both uploads to have been refused.
      await delay(50)
      return Response.json({ session })
    }
    // Only the token handed out by the refresh is accepted, so an upload repeated with its old
    // header would fail again.
    const isCurrent = request.headers.get('authorization') === 'Bearer new'
    return isCurrent ? Response.json('stored') : new Response('', { status: 401 })
  }
  const upload = () =>
    uploader.upload({ url: `${origin}/files`, uri: voice(), headers: { Authorization: 'Bearer old' } })
  const results = await Promise.all([upload(), upload()])
  expect(results.map(({ data }) => data)).toEqual(['stored', 'stored'])
  expect(requests.filter(({ url }) => url.endsWith('/session/refresh'))).toHaveLength(1)
  // Two uploads refused with 401, one refresh, and two uploads sent again make five.
  expect(requests).toHaveLength(5)
  expect(onSessionRefreshed).toHaveBeenCalledExactlyOnceWith(session)
})

// The first upload gets an answer with a status and a body, the second gets no answer at all.
test('failures reach the caller only, never the toast of other requests', async () => {
  const toast = vi.fn()
  setHttpErrorHandler(toast)
  answer = () => new Response('{"code":"TOO_LARGE"}', { status: 413 })
  await expect(uploader.upload({ url: origin, uri: voice() })).rejects.toMatchObject({
    kind: 'http',
    status: 413,
    body: { code: 'TOO_LARGE' },
  })
  // No status can come from this address, so `uploadOnce` wraps the failure in an `HttpError` of
  // its own, whose kind is "network" unless the text speaks of a timeout.
  await expect(uploader.upload({ url: 'http://127.0.0.1:1', uri: voice() })).rejects.toMatchObject({
    kind: 'network',
  })
  // Checked after both kinds of failure, since either could have reached the shared handler.
  expect(toast).not.toHaveBeenCalled()
})

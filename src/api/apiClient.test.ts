/*
 * Checks what the API client puts on the wire and how it reads thin or failing answers. The real
 * endpoint and session code runs over a fake HTTP sender that records requests and answers with
 * whatever a test supplies. The table compares method, address, query and body of the first
 * request sent; the tests after it look at headers, timeouts, empty answers and errors.
 */
import { expect, test } from 'vitest'
import type { ApiConfig } from '@/platform/http/apiConfig.ts'
import type { HttpRequest } from '@/platform/http/httpClient.ts'
import { createSessionRefresh } from '@/platform/http/sessionRefresh.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { createApiCalls } from './apiCalls.ts'
import { type ApiClient, createApiClient } from './createApiClient.ts'

/**
 * Without an `answer`, requests succeed with undefined data. An `answer` that throws makes the
 * request reject, because it runs inside the async sender, after the request was recorded.
 * `config` is the very object the client reads, so a test can change it between calls.
 */
function startClient(answer: (request: HttpRequest) => unknown = () => undefined) {
  const sent: HttpRequest[] = []
  const config: ApiConfig = {
    baseUrl: 'https://api.test/api',
    paymentClientSurface: 'native_shell',
    defaultHeaders: { 'x-tavik-client': 'user-ui', Authorization: 'Bearer t1' },
  }
  const http = {
    request: async (request: HttpRequest) => {
      sent.push(request)
      return { status: 200, headers: {}, data: answer(request) }
    },
  }
  const transport = { http, config, withSessionRefresh: createSessionRefresh(http, config) }
  const calls = createApiCalls(transport, { quiet: false })
  return { api: createApiClient(calls), calls, config, sent }
}

const audio = { attachmentFileId: 'f1', mimeType: 'audio/webm', codec: 'opus', durationMs: 900 }
const voice = { spaceId: 'w', idempotencyKey: 'k', channel: 'h5' }

interface Case {
  name: string
  call: (api: ApiClient) => Promise<unknown>
  /**
   * Method, path without the base address, then the query as JSON if there is one. Key order in
   * the query counts, since it is compared as text.
   */
  sends: string
  /** As it goes over the wire; null: no body at all. */
  body?: object | null
}

test.each<Case>([
  {
    name: 'a code for a visitor without an invitation',
    // Empty strings and a `false` opt-out are left out of the body, not sent as values.
    call: api =>
      api.sendOtp({
        phone: '13800000001',
        region: 'CN',
        clientPlatform: 'h5',
        inviteCode: '',
        shareToken: '',
        referralOptOut: false,
      }),
    sends: 'POST /v1/channel/h5/otp/send',
    body: { phone: '13800000001', region: 'CN', clientPlatform: 'h5' },
  },
  {
    name: 'a code checked in the mini-program',
    // The WeChat code decides two things: the address has `weapp` in place of `h5`, and
    // `clientPlatform` is dropped although it was given.
    call: api =>
      api.verifyOtp({
        phone: '1',
        region: 'CN',
        otp: '2',
        wxLoginCode: 'wx',
        clientPlatform: 'h5',
        password: 'p',
      }),
    sends: 'POST /v1/channel/weapp/otp/verify',
    body: { phone: '1', region: 'CN', otp: '2', wxLoginCode: 'wx', password: 'p' },
  },
  {
    name: 'a WeChat login that needs the phone',
    call: api => api.wechatLogin({ code: 'c', giftToken: '', forcePhoneProof: true }),
    sends: 'POST /v1/channel/wechat/login',
    body: { code: 'c', forcePhoneProof: true },
  },
  {
    name: 'a first password',
    // An empty current password is left out, which is how a first password differs from a change.
    call: api => api.setPassword({ newPassword: 'abcd1234', currentPassword: '' }),
    sends: 'POST /v1/me/password',
    body: { newPassword: 'abcd1234' },
  },
  {
    name: 'a picture taken away',
    // `null` has to reach the server here: dropped like an empty string, it would no longer ask
    // for the picture's removal.
    call: api => api.updateProfileIdentity({ avatarRef: null }),
    sends: 'PUT /v1/me/profile/identity',
    body: { avatarRef: null },
  },
  {
    name: 'an invite code without an end',
    // Still sends an object, `{}`, where giving up a ritual sends no body.
    call: api => api.createInviteCode(),
    sends: 'POST /v1/me/invite-code',
    body: {},
  },
  {
    name: 'an invite code that ends today',
    // Zero is a value and must survive the filter that drops empty strings.
    call: api => api.createInviteCode({ expiresInDays: 0 }),
    sends: 'POST /v1/me/invite-code',
    body: { expiresInDays: 0 },
  },
  {
    name: 'a page of reports',
    // The slash inside the id becomes `%2F`; left as it is, it would split the id into two path
    // segments.
    call: api => api.listSubjectArtifacts('a/b', { page: 2, pageSize: 20 }),
    sends: 'GET /v1/me/subjects/a%2Fb/artifacts {"page":2,"pageSize":20}',
  },
  {
    name: 'all reports, whatever the page size',
    // The page size is accepted but never reaches the query.
    call: api => api.getMyReports({ pageSize: 20 }),
    sends: 'GET /v1/me/reports',
  },
  {
    name: 'the hour zero of a horoscope',
    call: api => api.getZiweiHoroscope('r', { hour: 0 }),
    sends: 'GET /v1/me/reports/r/ziwei-horoscope {"hour":0}',
  },
  {
    name: 'the first messages',
    call: api => api.getConversationMessages('w', 'c'),
    sends: 'GET /v1/workspaces/w/conversations/c/messages {"page":1,"limit":50,"sort":"asc"}',
  },
  {
    name: 'conversations without the archived ones',
    // In this query `false` is sent, while the empty `type` is dropped; in the login bodies above
    // `false` is dropped too.
    call: api => api.listAgentConversations('w', 'a', { type: '', includeArchived: false }),
    sends: 'GET /v1/workspaces/w/agents/by-instance/a/conversations {"includeArchived":false}',
  },
  {
    name: 'a ritual given up',
    call: api => api.abortRitual('w', 'c', 'r?', { silent: false }),
    sends: 'POST /v1/workspaces/w/conversations/c/ritual/r%3F/abort',
    body: null,
  },
  {
    name: 'an option chosen',
    // The conversation id travels in the body, not in the path, and the option's keys change to
    // snake case.
    call: api => api.resolveInteractive('w', 'c', 't', { chosenOptionId: '1', chosenOptionLabel: '好' }),
    sends: 'POST /v2/spaces/w/interactive/by-tool-use/t/resolve',
    body: {
      conversationId: 'c',
      outcome: 'resolved',
      payload: { chosen_option_id: '1', chosen_option_label: '好' },
    },
  },
  {
    name: 'the first part of a spoken reply',
    // Segment 0 must be kept and the empty text dropped, so a plain truthiness check would not do
    // for both. The space and message ids go into the path only.
    call: api =>
      api.createVoiceMessageTts({
        ...voice,
        messageId: 'm:0',
        conversationId: 'c',
        agentInstanceId: 'a',
        segmentIndex: 0,
        clientText: '',
      }),
    sends: 'POST /v1/workspaces/w/voice/messages/m%3A0/tts',
    body: { conversationId: 'c', agentInstanceId: 'a', idempotencyKey: 'k', channel: 'h5', segmentIndex: 0 },
  },
  {
    name: 'a recording for a draft',
    // Of the two ids only the draft's is filled in, so the empty conversation id must not appear.
    call: api => api.transcribeVoiceMessage({ ...voice, conversationId: '', draftId: 'd', audio }),
    sends: 'POST /v1/workspaces/w/voice/transcriptions',
    body: { draftId: 'd', audio, idempotencyKey: 'k', channel: 'h5' },
  },
])('$name', async ({ call, sends, body = null }) => {
  // Only a page of messages is nothing without its list.
  const { api, sent } = startClient(() => ({ data: [] }))
  await call(api)
  const [request] = sent
  const query = JSON.stringify(request?.query ?? {})
  // The JSON round trip below drops undefined fields, as sending would, and turns a body that was
  // never set into `null`, the default a case without `body` expects.
  const address = `${request?.method} ${request?.url.replace('https://api.test/api', '')}`
  expect(query === '{}' ? address : `${address} ${query}`).toBe(sends)
  expect(JSON.parse(JSON.stringify(request?.body ?? null))).toEqual(body)
})

test('a request carries the shared headers of its moment, and its own win', async () => {
  const { calls, config, sent } = startClient()
  await calls.get('/x', { headers: { 'x-tavik-client': 'other' } })
  // Breaks if the client copies the shared headers when it is created: the second request must
  // already go without the token. It must also show `user-ui` again, so the first call's own
  // header may not leak into the configuration.
  delete config.defaultHeaders.Authorization
  await calls.get('/x')
  expect(sent.map(({ headers }) => headers)).toEqual([
    { 'x-tavik-client': 'other', Authorization: 'Bearer t1' },
    { 'x-tavik-client': 'user-ui' },
  ])
})

test('signing in happens in nobody’s name, whoever is signed in', async () => {
  const { api, sent } = startClient()
  await api.passwordLogin({ phone: '1', region: 'CN', password: 'p' })
  // The configuration holds `Bearer t1`, yet only that header is missing; the client's mark stays.
  expect(sent[0]?.headers).toEqual({ 'x-tavik-client': 'user-ui' })
})

test('only writing a birth-chart report may take three minutes', async () => {
  const { api, sent } = startClient()
  await api.generateMingshuReport({ subjectId: 's' })
  await api.getMingshuReport('r')
  // 180,000 ms are three minutes; undefined leaves the timeout to the HTTP client.
  expect(sent.map(({ timeoutMs }) => timeoutMs)).toEqual([180_000, undefined])
})

test('empty answers read as nothing', async () => {
  const { api } = startClient()
  // The sender answers undefined here. Single things become `null`, a list becomes `[]`, so
  // callers needn't tell undefined apart.
  expect(await api.getSelfSubject()).toBeNull()
  expect(await api.getMyInviteCode()).toBeNull()
  expect(await api.getActiveRun('w', 'c')).toBeNull()
  expect(await api.getInflightTurns('w', 'c')).toEqual([])
})

test('two home cards do without their answer; everything else tells its caller', async () => {
  const failure = new HttpError('http', 'HTTP 500', { status: 500 })
  const { api } = startClient(() => {
    throw failure
  })
  expect(await api.getHomeCast()).toBeNull()
  expect(await api.getHomeSanjie()).toBeNull()
  // `toBe` asks for the same error object, so neither the session refresh nor the endpoint may
  // wrap it.
  await expect(api.getHomeDailyKeywords()).rejects.toBe(failure)
})

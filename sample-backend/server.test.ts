// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type SampleBackend, startSampleBackend } from './server.ts'

let backend: SampleBackend
beforeAll(async () => {
  backend = await startSampleBackend()
})
afterAll(() => backend.close())

async function call(path: string, { body, token }: { body?: unknown; token?: string } = {}) {
  const answer = await fetch(backend.origin + path, {
    method: body === undefined ? 'GET' : 'POST',
    headers: { 'content-type': 'application/json', ...(token && { authorization: `Bearer ${token}` }) },
    body: body === undefined ? undefined : JSON.stringify(body),
  })
  const text = await answer.text()
  return { status: answer.status, body: text ? JSON.parse(text) : null }
}

async function signIn(phone: string) {
  const { body } = await call('/api/v1/channel/h5/otp/verify', {
    body: { phone, region: 'CN', otp: '123456' },
  })
  return body.session as { accessToken: string; refreshToken: string }
}

test('an expired session is refreshed, and the previous refresh token stays good for a while', async () => {
  const phone = '13900000001'
  const first = await signIn(phone)
  await call('/test/switch', { body: { phone, name: 'tokenExpired' } })
  expect((await call('/api/v1/me/profile/overview', { token: first.accessToken })).status).toBe(401)

  const refresh = { body: { refreshToken: first.refreshToken } }
  const { body } = await call('/api/v1/channel/session/refresh', refresh)
  expect((await call('/api/v1/me/profile/overview', { token: body.session.accessToken })).status).toBe(200)
  expect((await call('/api/v1/channel/session/refresh', refresh)).status).toBe(200)
})

test('a switch troubles one account only, as often as it was asked to', async () => {
  const [troubled, calm] = [await signIn('13900000002'), await signIn('13900000003')]
  const fail = { name: 'fail', path: '/v1/me/scenarios', status: 503, times: 1 }
  await call('/test/switch', { token: troubled.accessToken, body: fail })

  const statuses = []
  for (const { accessToken } of [calm, troubled, troubled])
    statuses.push((await call('/api/v1/me/scenarios', { token: accessToken })).status)
  expect(statuses).toEqual([200, 503, 200])
})

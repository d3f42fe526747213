// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type SampleClient, startBackend } from './testing/backendClient.ts'

/**
 * One backend serves all the tests, so each test signs in with phone numbers of its own to keep
 * its switches and resets away from the others.
 */
let backend: SampleClient
beforeAll(async () => {
  backend = await startBackend()
})
afterAll(() => backend.close())

test('an expired session is refreshed, and the previous refresh token stays good for a while', async () => {
  const phone = '13900000001'
  const first = await backend.signIn(phone)
  // Makes the access token count as expired at once, so the test needn't wait.
  await backend.call('/test/switch', { body: { phone, name: 'tokenExpired' } })
  expect((await backend.call('/api/v1/me/profile/overview', { token: first.accessToken })).status).toBe(401)

  const refresh = { body: { refreshToken: first.refreshToken } }
  const { body } = await backend.call('/api/v1/channel/session/refresh', refresh)
  expect(
    (await backend.call('/api/v1/me/profile/overview', { token: body.session.accessToken })).status,
  ).toBe(200)
  // Sends the same refresh token a second time, after it has already been exchanged.
  expect((await backend.call('/api/v1/channel/session/refresh', refresh)).status).toBe(200)
})

test('a switch troubles one account only, as often as it was asked to', async () => {
  const [troubled, calm] = [await backend.signIn('13900000002'), await backend.signIn('13900000003')]
  // The path is given without the /api prefix that the requests below use.
  const fail = { name: 'fail', path: '/v1/me/scenarios', status: 503, times: 1 }
  await backend.call('/test/switch', { token: troubled.accessToken, body: fail })

  const statuses = []
  // The calls run one after another, as their order is what is tested: the calm account passes,
  // the troubled one fails once, and then passes because times was 1.
  for (const { accessToken } of [calm, troubled, troubled])
    statuses.push((await backend.call('/api/v1/me/scenarios', { token: accessToken })).status)
  expect(statuses).toEqual([200, 503, 200])
})

test('a reset leaves nothing of one account, and everything of the others', async () => {
  const upload = async (phone: string) => {
    const { accessToken: token } = await backend.signIn(phone)
    const body = { name: 'face.png', base64: 'aGk=', mime: 'image/png' }
    const answer = await backend.call('/api/v1/me/drive/files/upload-inline', { token, body })
    return { phone, token, url: answer.body.externalUrl as string }
  }
  // Both uploads happen before the reset, so the second account shows that its data survives.
  const [gone, kept] = [await upload('13900000004'), await upload('13900000005')]
  await backend.call('/test/reset', { body: { phone: gone.phone } })

  // Probes three kinds of state: the stored file, the old token and the call log. The log is
  // filtered by path, so the probe's own request to the scenarios isn't counted as an upload.
  const traces = async ({ phone, token, url }: typeof gone) => ({
    file: (await fetch(url)).status,
    session: (await backend.call('/api/v1/me/scenarios', { token })).status,
    uploads: (await backend.call(`/test/calls?phone=${phone}`)).body.calls.filter(
      ({ path }: { path: string }) => path.endsWith('/upload-inline'),
    ).length,
  })
  expect(await traces(gone)).toEqual({ file: 404, session: 401, uploads: 0 })
  expect(await traces(kept)).toEqual({ file: 200, session: 200, uploads: 1 })
})

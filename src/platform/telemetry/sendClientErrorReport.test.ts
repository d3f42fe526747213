/*
 * Checks that a record goes out as a beacon where possible and by fetch otherwise, and how the
 * endpoint is put together.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { apiConfig } from '../http/apiConfig.ts'
import type { ClientErrorRecord } from './createClientErrorReporter.ts'
import { clientErrorEndpoint, sendClientErrorReport } from './sendClientErrorReport.ts'

/**
 * Two fields are enough, because the test only compares the record's JSON.
 */
const record = { kind: 'uncaught_error', message: 'broke' } as ClientErrorRecord

afterEach(() => vi.unstubAllGlobals())

test.each([
  { name: 'an accepted beacon is enough', sendBeacon: () => true, posts: 0 },
  { name: 'a refused beacon is posted', sendBeacon: () => false, posts: 1 },
  { name: 'without beacons the record is posted', sendBeacon: undefined, posts: 1 },
])('$name', ({ sendBeacon, posts }) => {
  const fetchMock = vi.fn(async () => new Response())
  // Replaces the whole navigator, so an undefined sendBeacon looks like a browser that has none.
  vi.stubGlobal('navigator', { sendBeacon })
  vi.stubGlobal('fetch', fetchMock)
  sendClientErrorReport(record)
  expect(fetchMock).toHaveBeenCalledTimes(posts)
  if (posts > 0) {
    // keepalive lets the request outlive the page, as a beacon would.
    expect(fetchMock).toHaveBeenCalledWith(clientErrorEndpoint(apiConfig.baseUrl), {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(record),
      keepalive: true,
    })
  }
})

test('the endpoint stands under the API, wherever that is', () => {
  // Both trailing slashes go, so the path isn't joined with a double one.
  expect(clientErrorEndpoint('https://a.example/api//')).toBe(
    'https://a.example/api/v1/public/telemetry/client-error',
  )
  expect(clientErrorEndpoint('')).toBe('/api/v1/public/telemetry/client-error')
})

/*
 * Mounts the hook, sends events to the window and reads back what the beacon was given.
 */
import { renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { useClientErrorReporting } from './useClientErrorReporting.ts'

test('errors and rejections that nothing caught are sent while the app is mounted', async () => {
  const sent: Blob[] = []
  vi.stubGlobal('navigator', {
    userAgent: 'Android',
    // `push` returns the new length, which is truthy, so the sender takes the beacon as accepted
    // and doesn't turn to fetch.
    sendBeacon: (_url: string, body: Blob) => sent.push(body),
  })
  const rejection = Object.assign(new Event('unhandledrejection'), { reason: null })

  const { unmount } = renderHook(useClientErrorReporting)
  window.dispatchEvent(
    new ErrorEvent('error', { error: new Error('broke'), message: 'Uncaught Error: broke' }),
  )
  window.dispatchEvent(rejection)
  unmount()
  window.dispatchEvent(new ErrorEvent('error', { message: 'later' }))

  const records = await Promise.all(sent.map(async body => JSON.parse(await body.text())))
  // The arrays must match in length too, so the event sent after unmounting has left no record.
  expect(records).toMatchObject([
    { kind: 'uncaught_error', message: 'Uncaught Error: broke', platform: 'native-android' },
    { kind: 'unhandled_rejection', message: 'non-error: null' },
  ])
})

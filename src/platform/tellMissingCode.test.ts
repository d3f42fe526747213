/*
 * Follows the offer of a fresh start through time, with the clock and the server in the test's
 * hands. The order of the taps matters, since an answered tap that brings no reload dates the
 * offer anew.
 */
import { expect, test, vi } from 'vitest'
import { notices } from '@/pagestack/toast.ts'
import { clock } from '@/shared/clock.ts'
import { tellMissingCode } from './tellMissingCode.ts'

test('a fresh start is offered where the server is in reach, and begins with the next tap', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {})
  const now = vi.spyOn(clock, 'now')
  const server = vi.fn<typeof fetch>().mockRejectedValue(new TypeError())
  vi.stubGlobal('fetch', server)
  const tapAt = async (seconds: number, failedAfter = 0) => {
    now.mockReturnValue((seconds + failedAfter) * 1000)
    await tellMissingCode('offline', seconds * 1000)
    return notices.current().toast?.title
  }
  expect([await tapAt(0), await tapAt(5)]).toEqual(['offline', 'offline'])

  server.mockImplementation(async () => new Response(''))
  expect(await tapAt(10)).toContain('再试一次会重新载入')
  // A double tap, one on a slow line before the offer, and one that comes long after it.
  await tapAt(10.3)
  // Tapped at 9 s, before the offer of 10.3 s, so the gap is negative; the new offer dates from 15
  // s.
  await tapAt(9, 6)
  await tapAt(100)
  expect(reload).not.toHaveBeenCalled()
  // Five seconds after the offer made at 100 s, which lies between the limits of 1 s and 60 s.
  await tapAt(105)
  expect(reload).toHaveBeenCalledTimes(1)
})

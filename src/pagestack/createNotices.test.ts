/*
 * Checks the timing of toasts on a clock that moves only when told to.
 */
import { expect, test } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createNotices } from './createNotices.ts'

test('a toast leaves by itself, and a newer one gets its full time', () => {
  const time = fakeClock()
  const notices = createNotices(time)
  const shown = () => notices.current().toast?.title

  notices.showToast({ title: '一', durationMs: 1000 })
  time.advance(900)
  // Shown at 900, the second toast stays until 1900. The first one's timer, due at 1000, must not
  // end it. By 2200 the 220 ms of leaving are over, too.
  notices.showToast({ title: '二', durationMs: 1000 })
  time.advance(900)
  expect(shown()).toBe('二')
  time.advance(400)
  expect(shown()).toBeUndefined()
})

test('the same words again stay longer, without coming in anew', () => {
  const time = fakeClock()
  const notices = createNotices(time)
  notices.showToast({ title: '一', durationMs: 1000 })
  const first = notices.current().toast?.id
  time.advance(900)
  // The repeat moves the end from 1000 to 1900, so at 1800 the toast still stands under its first
  // id.
  notices.showToast({ title: '一', durationMs: 1000 })
  time.advance(900)
  expect(notices.current().toast).toMatchObject({ id: first, isLeaving: false })
})

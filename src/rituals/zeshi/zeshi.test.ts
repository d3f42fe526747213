/*
 * Checks the logic of the ritual without rendering: which frame a snapshot leads to, what the
 * conversation preselects, which matters are refused, how a candidate is read and written, and
 * what the wheels offer. Frames are derived from loose payloads, so many cases feed in broken
 * fields and expect them to be dropped or the whole frame to be null.
 */
import { expect, test } from 'vitest'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { PlainObject } from '@/shared/values.ts'
import { zeshiRefusalFor } from '@/shared/zeshi/zeshiRefusals.ts'
import { presetEvent } from './event/presetEvent.ts'
import { candidateWheels, zeshiDateRange } from './window/zeshiDays.ts'
import { formatZeshiCandidate, normalizeZeshiCandidate, type ZeshiCandidate } from './ZeshiCandidate.ts'
import { deriveZeshiFrame } from './zeshiFrame.ts'

/**
 * Passes the parser as it stands, even with empty lists; the tests break a copy of it.
 */
const result = {
  evKey: '搬家',
  evWord: '移徙',
  win: { from: '2026-03-01', to: '2026-03-30', days: 30 },
  gran: 'hour',
  hasBirth: false,
  sx: null,
  empty: true,
  monthTaboo: [],
  scan: [],
  recs: [],
}
/**
 * The cast allows a snapshot with no more than the fields that deriveZeshiFrame reads.
 */
const frameOf = (payload: PlainObject, collected: PlainObject = {}) =>
  deriveZeshiFrame({
    collected,
    current: { kind: 'interactive', stepId: 'any', toolId: 'ritual.fullscreen', payload },
  } as RitualSnapshot)

test('a result is shown, whatever the step says', () => {
  // 'week' is no known granularity, which makes the whole result unreadable.
  const broken = { rz: { ...result, gran: 'week' } }
  const shown = { kind: 'cast', rz: result }
  expect(frameOf({ type: 'zeshi_pick_event' }, { compute_cast: { rz: result } })).toEqual(shown)
  // The broken first answer is passed over in favour of the stored one.
  expect(frameOf({}, { compute_cast: broken, persist_artifact: { rz: result } })).toEqual(shown)
  expect(frameOf({}, { compute_cast: broken })).toBeNull()
})

test('a step takes what it can read, and shows nothing without what it needs', () => {
  const window = { type: 'zeshi_pick_window', event: '领证', minDate: '2026-05-01', maxDate: '2026-06-01' }
  // 45 is not an offered length and falls back to 14, month 13 costs the candidate, and the empty
  // note is left out; the frame itself survives.
  expect(frameOf({ ...window, windowDays: 45, candidate: { y: 2026, m: 13, d: 1 }, note: '' })).toEqual({
    kind: 'window',
    event: '领证',
    minDate: '2026-05-01',
    maxDate: '2026-06-01',
    windowDays: 14,
  })
  expect(frameOf({ ...window, windowDays: 60 })).toMatchObject({ windowDays: 60 })
  // A month of one digit is not date shaped, and a window can't do without its dates.
  expect(frameOf({ ...window, maxDate: '2026-6-1' })).toBeNull()
  const events = [{ key: 'move', label: '搬家', gran: 'hour' }, { key: 'wed', label: '结婚' }, null]
  // The second option lacks its granularity and the third is no object, so one remains.
  expect(frameOf({ type: 'zeshi_pick_event', events })).toEqual({ kind: 'event', events: events.slice(0, 1) })

  const birth = { type: 'zeshi_confirm_birth', hasBirth: true }
  const picked = { pick_event: { event: ' 搬家 ' } }
  expect(frameOf(birth, picked)).toEqual({ kind: 'birth', hasBirth: true, event: '搬家' })
  // The classified key goes before the picked text.
  expect(frameOf(birth, { ...picked, classify_event: { evKey: '结婚' } })).toMatchObject({ event: '结婚' })
  // A text is not taken for a boolean, and without one there is no birth frame.
  expect(frameOf({ ...birth, hasBirth: 'yes' })).toBeNull()
})

test('what the conversation has named is chosen already', () => {
  const events = [{ key: 'wed', label: '结婚', gran: 'hour' as const }]
  const named = (event: string) => presetEvent({ kind: 'event', events, prefill: { event } })
  // Matched by label after trimming, yet the key is what gets selected.
  expect(named(' 结婚 ')).toEqual({ selected: 'wed', text: '' })
  // Own words are cut from 40 characters to the 30 allowed.
  expect(named('事'.repeat(40))).toEqual({ selected: '__other__', text: '事'.repeat(30) })
  expect(named(' ').selected).toBeNull()
})

test('for some matters no day is chosen', () => {
  // Names both trading and surgery; the answer expected is the one about the doctor.
  expect(zeshiRefusalFor('炒股赚的钱拿去手术')).toContain('听大夫的')
  expect(zeshiRefusalFor('搬家')).toBeNull()
})

test('a day in mind is as precise as its event', () => {
  const candidate = normalizeZeshiCandidate({ y: 2026, m: 5, d: 20, half: 'pm', hourZhi: '午' })
  const said = (granularity: 'day' | 'half' | 'hour') =>
    formatZeshiCandidate(candidate as ZeshiCandidate, granularity)
  // The candidate carries a half and an hour, and each granularity picks out its own part.
  expect([said('day'), said('half'), said('hour')]).toEqual(['5月20日', '5月20日 下午', '5月20日 午时'])
  // An unknown half is dropped while the day stays.
  expect(normalizeZeshiCandidate({ y: 2026, m: 5, d: 20, half: 'night' })).toEqual({ y: 2026, m: 5, d: 20 })
})

test('the wheels reach the days of the range, and no others', () => {
  const days = zeshiDateRange('2026-12-20', '2027-01-10')
  const start = { y: 2026, m: 12, d: 25, hourZhi: '子' }
  const wheels = candidateWheels(days, start, 'hour')
  // Two years; December alone in 2026; the 20th to the 31st make 12 days; 12 branches and the row
  // for no time make 13.
  expect(wheels.map(({ rows }) => rows.length)).toEqual([2, 1, 12, 13])
  // The 25th is five rows after the 20th, and 子 comes right after the row for no time.
  expect(wheels.map(({ index }) => index)).toEqual([0, 0, 5, 1])
  // 2027 begins with 1 January in this range, and the hour is kept.
  expect(wheels[0]?.pick(1)).toEqual({ ...start, y: 2027, m: 1, d: 1 })
  expect(wheels[3]?.pick(0)).toEqual({ y: 2026, m: 12, d: 25 })
  expect(zeshiDateRange('2026-02-02', '2026-02-01')).toEqual([])
})

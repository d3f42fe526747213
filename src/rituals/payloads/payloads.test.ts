/*
 * Checks the payload helpers of this folder on plain objects, without rendering anything. The
 * cases cover reading candidates and a suggested birth, building and confirming the name ritual,
 * looking up report locks and formatting the rows of a birth card. Much of the input is broken on
 * purpose, so the expectations fix which bad values are dropped, which take a default and which
 * turn the whole result into null.
 */
import { describe, expect, test } from 'vitest'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { Subject } from '@/shared/Subject.ts'
import { parseBirthPrefill } from './BirthPrefill.ts'
import { buildCemingSubmission, type CemingForm } from './buildCemingSubmission.ts'
import { cemingFrame } from './cemingFrame.ts'
import { parseCemingConfirm } from './parseCemingConfirm.ts'
import { existingReportAction, reportLockFor, reportLockIcon, reportLockMap } from './reportLocks.ts'
import { parseCemingCandidates, parseHepanCandidates } from './ritualCandidates.ts'
import { subjectBirthRows } from './subjectBirthRows.ts'

test('broken candidates are dropped, the others keep their order', () => {
  // Of these six only the first and the last survive: the others fail on a numeric id, an empty
  // label, an unlisted kind and a value that isn't an object.
  const candidates = [
    { id: 'a', label: '我', kind: 'self', hasBirth: true },
    { id: 7, label: '乙', kind: 'contact' },
    { id: 'c', label: '', kind: 'contact' },
    { id: 'd', label: '丁', kind: 'pet' },
    null,
    { id: 'e', label: '戊', kind: 'contact', hasBirth: 'yes', hasName: false, isMinor: true },
  ]
  // A missing hasName reads as true, while hasBirth counts only when it is exactly true, so 'yes'
  // becomes false. toEqual also shows that isMinor doesn't leak into this variant.
  expect(parseCemingCandidates({ candidates })).toEqual([
    { id: 'a', label: '我', kind: 'self', hasBirth: true, hasName: true },
    { id: 'e', label: '戊', kind: 'contact', hasBirth: false, hasName: false },
  ])
  // The first survivor carries no isMinor and falls back to false.
  expect(parseHepanCandidates({ candidates }).map(({ isMinor }) => isMinor)).toEqual([false, true])
  // An array as the payload has no candidates list, which gives an empty result instead of an
  // error.
  expect(parseHepanCandidates([])).toEqual([])
})

// A negative month stands only together with the lunar calendar; alone it leaves nothing to keep.
// In the third case the text day '3' and the hour 24 go, while 1990 and 59 stay: one bad field
// doesn't cost the others.
test.each([
  { value: { m: -4 }, kept: undefined },
  { value: { m: -4, cal: 'lunar' }, kept: { m: -4, cal: 'lunar' } },
  { value: { y: 1990, d: '3', h: 24, mi: 59 }, kept: { y: 1990, mi: 59 } },
  { value: {}, kept: undefined },
  { value: [1990], kept: undefined },
])('a suggested birth of $value keeps $kept', ({ value, kept }) => {
  expect(parseBirthPrefill(value)).toEqual(kept)
})

describe('the name ritual', () => {
  const form: CemingForm = {
    name: ' 林见山 ',
    birth: { y: 1990, m: 7, d: 10, cal: 'solar' },
    gender: 'male',
  }
  // Builds an active snapshot at the name step. What earlier steps stored goes into collected,
  // which is empty unless a test passes it.
  const step = (payload: object, collected = {}): RitualSnapshot => ({
    runId: 'run',
    skillId: 'skill.ceming',
    status: 'active',
    cursor: 'collect_name',
    collected,
    current: { kind: 'interactive', stepId: 'collect_name', toolId: 'x', payload: { ...payload } },
  })

  test('a name for somebody new is saved as a new contact', () => {
    // The form has no hour of its own, so the 23 expected below comes from the prefill; the minute
    // is given nowhere and stays null.
    const submission = buildCemingSubmission(step({ subjectId: '', birthPrefill: { h: 23 } }), form)
    expect(submission?.target).toEqual({
      subjectId: '',
      forSelf: false,
      name: '林见山',
      pendingLabel: '林见山',
    })
    expect(submission?.body).toMatchObject({ birthMonth: 7, birthHour: 23, birthMinute: null })
  })

  test('a name for the user goes to their own record', () => {
    // The subject comes from the stored pick here, as the payload names none. The hour 7.5 isn't a
    // whole number and isn't taken over: the body is expected to hold 0.
    const own = step({ birthPrefill: { h: 7.5 } }, { pick_subject: { subjectId: 'self-1', isSelf: true } })
    const submission = buildCemingSubmission(own, { ...form, guardianConsent: true })
    // toEqual would fail on a pendingLabel with a value, which belongs to the new contact of the
    // test before.
    expect(submission?.target).toEqual({ subjectId: 'self-1', forSelf: true, name: '林见山' })
    expect(submission?.body).toMatchObject({ birthHour: 0, guardianConsent: true })
  })

  test('without a name there is nothing to save', () => {
    // Spaces alone count as no name.
    expect(buildCemingSubmission(step({}), { ...form, name: '  ' })).toBeNull()
  })

  test('a finished cast is shown in place of the step', () => {
    const soul = { hexName: '山火贲' }
    expect(cemingFrame(step({ a: 1 }, { compute_cast: { soul }, persist_artifact: {} }))).toEqual({ soul })
    // A soul without content doesn't count as a finished cast, so the payload of the step is
    // shown.
    expect(cemingFrame(step({ a: 1 }, { compute_cast: { soul: {} } }))).toEqual({ a: 1 })
  })

  test('only whole earlier reports are offered for reuse', () => {
    const payload = { subjectId: 's', subjectLabel: '林', birthSummary: '阳历', namePrefill: ' ' }
    // The first report fails because locked is a text, not a boolean, and the second because its
    // subjectId is empty.
    const existingDeliverables = [
      { artifactId: 'a', subjectId: 's', locked: 'no' },
      { artifactId: 'b', subjectId: '' },
    ]
    expect(parseCemingConfirm({ ...payload, existingDeliverables })).toMatchObject({
      name: '',
      existingReports: [],
      hasExisting: false,
    })
    // A blank summary makes the whole request null, whereas the blank name above only became an
    // empty text.
    expect(parseCemingConfirm({ ...payload, birthSummary: ' ' })).toBeNull()
  })
})

test('a locked report is unlocked before it is reused', () => {
  // The entry without an id can't be looked up and is left out. 'a' maps to true, 'b' to false,
  // and 'c', which isn't listed, gives undefined.
  const locks = reportLockMap([{ artifactId: 'a', locked: true }, { artifactId: 'b' }, { locked: true }])
  const marks = ['a', 'b', 'c'].map(id => {
    const locked = reportLockFor(locks, id)
    return [existingReportAction(locked), reportLockIcon(locked)]
  })
  // 'b' and 'c' share the action but not the icon: a known open report gets the check, an unknown
  // one no icon.
  expect(marks).toEqual([
    ['unlock', 'lock-closed'],
    ['reuse', 'check'],
    ['reuse', undefined],
  ])
})

// The month -4 under the lunar calendar is the leap fourth month, hence 闰四月 in the expected dates.
test('a birth card names the person only when asked to', () => {
  const subject: Subject = {
    id: 's',
    kind: 'contact',
    label: '妈妈',
    calendar: 'lunar',
    gender: 'female',
    birthYear: 1963,
    birthMonth: -4,
    birthDay: 12,
    birthHour: 6,
    birthMinute: null,
  }
  const texts = (name?: string, change = {}) =>
    subjectBirthRows({ ...subject, ...change }, name).map(({ v }) => v)
  // The name is trimmed, and the missing minute is written as 00 beside the known hour.
  expect(texts(' 妈妈 ')).toEqual(['妈妈', '农历', '1963年闰四月12日', '06 : 00', '女'])
  expect(texts(' ', { birthHourUnknown: true })).toEqual(['农历', '1963年闰四月12日', '时辰待补', '女'])
  // Without a name the calendar row comes first, so index 1 is the date.
  expect(texts('', { birthYear: undefined })[1]).toBe('未填写')
})

/*
 * Tests the photo flow from launch arguments through screen order and slot progress to the photos
 * gathered from a chat turn. Slot lists and messages are built by hand, so nothing here touches a
 * camera or a server.
 */
import { expect, test } from 'vitest'
import { guanxiangScreens, nextGuanxiangStep, previousGuanxiangStep } from './captureScreens.ts'
import { type CaptureStatus, captureProgress, initialCaptureSlots } from './captureSlots.ts'
import { collectTurnAttachments } from './collectTurnAttachments.ts'
import { parseGuanxiangLaunchPayload } from './guanxiangLaunch.ts'

// Statuses are given in slot order, front photo first for a face. toMatchObject compares just the
// fields a case names.
test.each<['face' | 'palm', CaptureStatus[], object]>([
  ['face', ['accepted', 'empty', 'empty'], { accepted: 1, total: 3, complete: true, inFlight: false }],
  ['face', ['accepted', 'gating', 'empty'], { complete: true, inFlight: true }],
  ['face', ['empty', 'accepted', 'accepted'], { accepted: 2, complete: false }],
  ['palm', ['accepted', 'empty'], { accepted: 1, total: 2, complete: false }],
  ['palm', ['accepted', 'accepted'], { complete: true }],
])('%s photos %j', (branch, statuses, progress) => {
  const slots = initialCaptureSlots(branch).map((slot, i) => ({
    ...slot,
    status: statuses[i] ?? slot.status,
  }))
  expect(captureProgress(slots)).toMatchObject(progress)
})

test('screens follow each other; only palms are told apart', () => {
  expect(nextGuanxiangStep('palm', 'quality')).toBe('role')
  expect(nextGuanxiangStep('face', 'quality')).toBe('gen')
  // "role" isn't a face screen, so it has neither a next nor a previous step there.
  expect(nextGuanxiangStep('face', 'role')).toBeNull()
  expect(previousGuanxiangStep('face', 'role')).toBeNull()
  for (const branch of ['face', 'palm'] as const) {
    expect(guanxiangScreens(branch).at(-1)).toBe('gen')
    expect(nextGuanxiangStep(branch, 'gen')).toBeNull()
    expect(previousGuanxiangStep(branch, 'home')).toBeNull()
  }
})

test('launch arguments keep only what the page can use', () => {
  // Branch names are case-sensitive, and 81 characters are one too many; each bad field is
  // dropped.
  expect(parseGuanxiangLaunchPayload({ branch: 'Face', subjectRef: 'x'.repeat(81) })).toEqual({})
  expect(parseGuanxiangLaunchPayload({ branch: 'palm', subjectRef: '  ', more: 1 })).toEqual({
    branch: 'palm',
  })
  const subjectRef = 'x'.repeat(80)
  // The text is trimmed before it is measured: 82 characters with the blanks, 80 without.
  expect(parseGuanxiangLaunchPayload({ subjectRef: ` ${subjectRef} ` })).toEqual({ subjectRef })
  expect(parseGuanxiangLaunchPayload(null)).toEqual({})
})

test('the photos of one turn are gathered across empty answers, each once, oldest first', () => {
  const messages = [
    { id: 'u0', role: 'user', text: '旧图' },
    { id: 'a0', role: 'avatar', text: '看过了' },
    { id: 'u1', role: 'user', text: '这张' },
    { id: 'a1', role: 'avatar', text: ' ' },
    { id: 'u2', role: 'user', text: '还有' },
    { id: 'u3', role: 'user', text: '后来' },
  ]
  const images = {
    u0: [{ fileId: 'f0' }],
    u1: [{ fileId: 'f1' }, { fileId: 'used' }],
    u2: [{ fileId: 'f1' }, { fileId: '' }, { fileId: 'f2' }],
    u3: [{ fileId: 'f3' }],
  }
  const collect = (initiatingMid?: string) =>
    collectTurnAttachments(messages, images, { initiatingMid, consumed: new Set(['used']) }).map(
      ({ fileId }) => fileId,
    )
  // The turn begins after "a0", the last answer with text; the blank "a1" doesn't end it. From
  // "u1" and "u2" the used file, the repeated "f1" and the empty id drop out, and "u3" comes too
  // late.
  expect(collect('u2')).toEqual(['f1', 'f2'])
  // An id that isn't found selects no messages, just like no id at all.
  expect(collect('unknown')).toEqual([])
  expect(collect()).toEqual([])
})

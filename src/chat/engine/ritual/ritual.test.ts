/*
 * Checks the reading of ritual snapshots, the rule for replacing one snapshot by another, and some
 * small helpers. Most cases start from a shared valid payload and override a few fields, so the
 * overridden field alone explains the result.
 */
import { expect, test } from 'vitest'
import { RITUAL_PAYLOAD, ritualSnapshot as snapshot } from '../testing/ritualSnapshot.ts'
import { liuyaoStepFromRequestType } from './liuyaoRitual.ts'
import { isRitualAnswered, parseRitualFullscreen, ritualLinkedRunIds } from './RitualSnapshot.ts'
import { joinQuestionParts } from './ritualCollected.ts'
import { ritualSnapshotRank, shouldReplaceRitualSnapshot } from './ritualOrder.ts'

test.each([
  { name: 'a skill without rituals', fields: { skillId: 'skill.ziwei' } },
  { name: 'an unknown status', fields: { status: 'paused' } },
  { name: 'an empty cursor', fields: { cursor: '' } },
  { name: 'a step without its tool', fields: { current: { kind: 'interactive', stepId: 'shake' } } },
  { name: 'another request', fields: { type: 'ask_input' } },
])('refuses $name', ({ fields }) => {
  expect(parseRitualFullscreen({ ...RITUAL_PAYLOAD, ...fields })).toBeNull()
})

test('drops what is not of its kind', () => {
  // An array isn't a plain object, so `collected` falls back to an empty one, and the empty run id
  // is left out instead of being kept as ''.
  const parsed = snapshot({ collected: [1], landingRunId: '', reportRunId: 'report-1', extra: 1 })
  expect(parsed).toMatchObject({ collected: {}, reportRunId: 'report-1' })
  expect(parsed).not.toHaveProperty('landingRunId')
  expect(ritualLinkedRunIds(parsed)).toEqual(['report-1'])
})

test('a late snapshot never throws the user back', () => {
  const tossed = (...tossedLines: number[]) => snapshot({ collected: { shake: { tossedLines } } })
  const held = tossed(1, 0, 1)
  // The step 'shake' ranks 40, which gives 100 * 40, plus 3 for the tosses.
  expect(ritualSnapshotRank(held)).toBe(4003)
  expect(shouldReplaceRitualSnapshot(held, tossed(1, 0))).toBe(false)
  // Equal rank is accepted, so a repeated snapshot can still refresh other fields.
  expect(shouldReplaceRitualSnapshot(held, tossed(1, 0, 1))).toBe(true)
  // The cursor 'x' has no rank and counts as 0, yet the ended status wins before ranks are
  // compared.
  expect(shouldReplaceRitualSnapshot(held, snapshot({ status: 'completed', cursor: 'x' }))).toBe(true)
  expect(shouldReplaceRitualSnapshot(snapshot({ status: 'completed' }), held)).toBe(false)
  // Ranks count only within one run: another ritual at its first step, rank 1000, still replaces
  // 4003.
  expect(shouldReplaceRitualSnapshot(held, snapshot({ runId: 'ritual-2', cursor: 'pick_subject' }))).toBe(
    true,
  )
})

test.each([
  { name: 'waits for the user', fields: {}, isAnswered: false },
  {
    name: 'is worked on',
    fields: { current: { kind: 'compute', stepId: 'compute_hexagram' } },
    isAnswered: true,
  },
  { name: 'has its photos handed in', fields: { cursor: 'submit' }, isAnswered: true },
  { name: 'is completed', fields: { status: 'completed' }, isAnswered: true },
  { name: 'was given up', fields: { status: 'aborted' }, isAnswered: false },
])('a ritual that $name', ({ fields, isAnswered }) => {
  // The unmodified snapshot is active and interactive, with a cursor other than 'submit', hence
  // the false in the first row.
  expect(isRitualAnswered(snapshot(fields))).toBe(isAnswered)
})

test('small readers', () => {
  expect(joinQuestionParts(' 换工作 ', ' 何时合适 ')).toBe('换工作，何时合适')
  // A blank part is dropped before joining, so no comma is left at the front.
  expect(joinQuestionParts(' ', ' 何时合适 ')).toBe('何时合适')
  expect(liuyaoStepFromRequestType({ type: 'liuyao_report_shi' })).toBe('report_shi')
  expect(liuyaoStepFromRequestType({ type: 'ask_input' })).toBeNull()
})

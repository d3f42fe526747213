import { expect, test } from 'vitest'
import { liuyaoStepFromRequestType } from './liuyaoRitual.ts'
import { parseRitualFullscreen, type RitualSnapshot, ritualLinkedRunIds } from './RitualSnapshot.ts'
import { joinQuestionParts } from './ritualCollected.ts'
import { ritualSnapshotRank, shouldReplaceRitualSnapshot } from './ritualOrder.ts'
import { ritualView } from './ritualView.ts'

const payload = {
  type: 'ritual_fullscreen',
  runId: 'ritual-1',
  skillId: 'skill.liuyao',
  status: 'active',
  cursor: 'shake',
  collected: {},
  current: { kind: 'interactive', stepId: 'shake', toolId: 'ritual.fullscreen' },
}

function snapshot(fields: Record<string, unknown> = {}): RitualSnapshot {
  const parsed = parseRitualFullscreen({ ...payload, ...fields })
  if (!parsed) throw new Error('not a snapshot')
  return parsed
}

const step = (stepId: string, stepPayload: unknown = {}, fields: Record<string, unknown> = {}) =>
  snapshot({
    cursor: stepId,
    current: { kind: 'interactive', stepId, toolId: 'ritual.fullscreen', payload: stepPayload },
    ...fields,
  })

test.each([
  { name: 'a skill without rituals', fields: { skillId: 'skill.ziwei' } },
  { name: 'an unknown status', fields: { status: 'paused' } },
  { name: 'an empty cursor', fields: { cursor: '' } },
  { name: 'a step without its tool', fields: { current: { kind: 'interactive', stepId: 'shake' } } },
  { name: 'another request', fields: { type: 'ask_input' } },
])('refuses $name', ({ fields }) => {
  expect(parseRitualFullscreen({ ...payload, ...fields })).toBeNull()
})

test('drops what is not of its kind', () => {
  const parsed = snapshot({ collected: [1], landingRunId: '', reportRunId: 'report-1', extra: 1 })
  expect(parsed).toMatchObject({ collected: {}, reportRunId: 'report-1' })
  expect(parsed).not.toHaveProperty('landingRunId')
  expect(ritualLinkedRunIds(parsed)).toEqual(['report-1'])
})

test('a late snapshot never throws the user back', () => {
  const tossed = (...tossedLines: number[]) => snapshot({ collected: { shake: { tossedLines } } })
  const held = tossed(1, 0, 1)
  expect(ritualSnapshotRank(held)).toBe(4003)
  expect(shouldReplaceRitualSnapshot(held, tossed(1, 0))).toBe(false)
  expect(shouldReplaceRitualSnapshot(held, tossed(1, 0, 1))).toBe(true)
  expect(shouldReplaceRitualSnapshot(held, snapshot({ status: 'completed', cursor: 'x' }))).toBe(true)
  expect(shouldReplaceRitualSnapshot(snapshot({ status: 'completed' }), held)).toBe(false)
  expect(shouldReplaceRitualSnapshot(held, snapshot({ runId: 'ritual-2', cursor: 'pick_subject' }))).toBe(
    true,
  )
})

test('the hexagram asks through its entry ceremony, other rituals through a question', () => {
  const collected = { capture_question: { entryPhase: 'qigua', question: ' 能成吗 ' } }
  expect(ritualView(step('capture_question', {}, { collected }))).toEqual({
    kind: 'entry-ceremony',
    skillId: 'skill.liuyao',
    phase: 'qigua',
    question: '能成吗',
  })
  expect(ritualView(step('capture_question', {}, { collected, skillId: 'skill.bazi' })).kind).toBe('question')
  expect(ritualView(step('capture_question')).kind).toBe('question')
})

test('nobody is addressed as "me"', () => {
  const named = (isSelf: boolean, subjectLabel: string) =>
    ritualView(step('capture_question', {}, { collected: { pick_subject: { isSelf, subjectLabel } } }))
  expect(named(true, '我自己')).not.toHaveProperty('subjectName')
  expect(named(false, '我自己')).toMatchObject({ subjectName: '我自己' })
  expect(named(false, ' 阿宁 ')).toMatchObject({ subjectName: '阿宁' })
})

test('confirming birth data offers the reports that exist', () => {
  const report = { artifactId: 'a1', subjectId: 's1', title: '旧报告' }
  const request = {
    subjectId: 's1',
    birthSummary: '阳历',
    existingDeliverables: [report, { ...report, artifactId: '' }],
  }
  expect(ritualView(step('confirm_birth', request, { skillId: 'skill.bazi' }))).toMatchObject({
    kind: 'birth-confirm',
    existingDeliverables: [report],
    canSwitchSubject: false,
  })
  expect(ritualView(step('confirm_birth', request)).kind).toBe('loading')
})

test('a broken throw is taken up where it stood', () => {
  const shake = (state: unknown) => ritualView(step('shake', {}, { collected: { shake: state } }))
  expect(shake({ lines: [1, 0, 2], invalidStreak: 6, invalidStage: 'calm' })).toMatchObject({
    resumeLines: [1, 0],
    invalidState: { invalid: 6, stage: 'calm' },
  })
  expect(shake({ invalidStreak: 0, invalidStage: 'ended' })).toMatchObject({
    invalidState: { invalid: 0, stage: 'none' },
  })
})

test.each([
  { name: 'an ended ritual', view: ritualView(snapshot({ status: 'aborted' })), kind: 'aborted' },
  { name: 'a complete step', view: ritualView(snapshot({ current: { kind: 'complete' } })), kind: 'done' },
  {
    name: 'a computing step',
    view: ritualView(snapshot({ current: { kind: 'compute', stepId: 'x' } })),
    kind: 'computing',
  },
  { name: 'a picker without its list', view: ritualView(step('pick_subject')), kind: 'loading' },
  {
    name: 'a birth form for nobody yet',
    view: ritualView(step('collect_birth', { subjectId: '', subjectLabel: '' })),
    kind: 'birth-form',
  },
  { name: 'a step of the future', view: ritualView(step('meditate')), kind: 'loading' },
])('$name shows $kind', ({ view, kind }) => {
  expect(view.kind).toBe(kind)
})

test('small readers', () => {
  expect(joinQuestionParts(' 换工作 ', ' 何时合适 ')).toBe('换工作，何时合适')
  expect(joinQuestionParts(' ', ' 何时合适 ')).toBe('何时合适')
  expect(liuyaoStepFromRequestType({ type: 'liuyao_report_shi' })).toBe('report_shi')
  expect(liuyaoStepFromRequestType({ type: 'ask_input' })).toBeNull()
})

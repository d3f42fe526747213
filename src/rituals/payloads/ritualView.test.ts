/*
 * Pins down which screen a snapshot leads to and what data goes with it. A small helper puts one
 * interactive step into a snapshot, and the tests vary its payload, the collected answers and the
 * skill. Some look at the whole view, others only at its kind or at single fields.
 */
import { expect, test } from 'vitest'
import { ritualSnapshot as snapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { ritualView } from './ritualView.ts'

/**
 * The extra fields are spread last, so a test can replace anything set before them. Without a
 * skillId the snapshot belongs to 'skill.liuyao', on which several tests rely.
 */
const step = (stepId: string, stepPayload: unknown = {}, fields: Record<string, unknown> = {}) =>
  snapshot({
    cursor: stepId,
    current: { kind: 'interactive', stepId, toolId: 'ritual.fullscreen', payload: stepPayload },
    ...fields,
  })

test('the hexagram asks through its entry ceremony, other rituals through a question', () => {
  // The same stored entry is used with two skills, so only the skill makes the difference. The
  // spaces around the question are expected to be gone.
  const collected = { capture_question: { entryPhase: 'qigua', question: ' 能成吗 ' } }
  expect(ritualView(step('capture_question', {}, { collected }))).toEqual({
    kind: 'entry-ceremony',
    skillId: 'skill.liuyao',
    phase: 'qigua',
    question: '能成吗',
  })
  expect(ritualView(step('capture_question', {}, { collected, skillId: 'skill.bazi' })).kind).toBe('question')
  // Even the hexagram falls back to the plain question when no entry phase has been collected.
  expect(ritualView(step('capture_question')).kind).toBe('question')
})

test('nobody is addressed as "me"', () => {
  const named = (isSelf: boolean, subjectLabel: string) =>
    ritualView(step('capture_question', {}, { collected: { pick_subject: { isSelf, subjectLabel } } }))
  // For the user's own record the name is left out whatever the label says; for a contact the very
  // same label is kept.
  expect(named(true, '我自己')).not.toHaveProperty('subjectName')
  expect(named(false, '我自己')).toMatchObject({ subjectName: '我自己' })
  expect(named(false, ' 阿宁 ')).toMatchObject({ subjectName: '阿宁' })
})

test('confirming birth data offers the reports that exist', () => {
  const report = { artifactId: 'a1', subjectId: 's1', title: '旧报告' }
  // The second report differs only in its empty artifactId, which is enough to drop it.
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
  // The default skill has no birth confirmation, so an otherwise valid payload leads to the
  // loading screen.
  expect(ritualView(step('confirm_birth', request)).kind).toBe('loading')
})

test('a broken throw is taken up where it stood', () => {
  const shake = (state: unknown) => ritualView(step('shake', {}, { collected: { shake: state } }))
  // The entry 2 isn't accepted as a toss, so the throw resumes after two lines. The streak of 6
  // and its stage are taken over as stored.
  expect(shake({ lines: [1, 0, 2], invalidStreak: 6, invalidStage: 'calm' })).toMatchObject({
    resumeLines: [1, 0],
    invalidState: { invalid: 6, stage: 'calm' },
  })
  // The stage 'ended' isn't taken over and reads as 'none'.
  expect(shake({ invalidStreak: 0, invalidStage: 'ended' })).toMatchObject({
    invalidState: { invalid: 0, stage: 'none' },
  })
})

// The views are built while the table is set up, before the cases run; a throw inside ritualView
// would break the loading of this file, not a single case.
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

/*
 * Checks how a launch mode, a subject and a question become the text and options that start a
 * ritual.
 */
import { expect, test } from 'vitest'
import {
  buildSkillLaunchMessage,
  mergeLaunchPrompt,
  ritualLaunchFromMode,
  ritualSendOptions,
} from './skillLaunch.ts'

test('an address may name a launch mode, not a report type', () => {
  // Spaces and case are dropped before the lookup.
  expect(ritualLaunchFromMode(' GUA ')).toEqual({ key: 'ritual:gua', prompt: '我想起一卦。', mode: 'gua' })
  expect(ritualLaunchFromMode('liuyao')).toBeNull()
  // An inherited property name is no mode: the lookup counts own keys only.
  expect(ritualLaunchFromMode('toString')).toBeNull()
})

test('only a real person is new', () => {
  // A blank subject id gives no reference, and the new mark is dropped with it.
  expect(buildSkillLaunchMessage({ mode: 'bazi', subjectId: ' ', isNew: true })).toEqual({
    text: '我想排个八字。',
  })
  expect(buildSkillLaunchMessage({ mode: 'bazi', subjectId: ' s1 ', isNew: true })).toEqual({
    text: '我想排个八字。',
    subjectRef: { subjectId: 's1' },
    subjectIsNew: true,
  })
})

test('a question joins the launch or replaces its text', () => {
  // The prompt is the same for both modes, so the results differ only by whether the mode takes a
  // follow-up question.
  const merged = (mode: 'gua' | 'bazi') =>
    mergeLaunchPrompt({ prompt: '我想起一卦。', sendOpts: ritualSendOptions(mode), askQuestion: '能成吗' })
  expect(merged('gua')).toEqual({
    launchPrompt: '我想起一卦。能成吗',
    launchSendOpts: { ritualLaunchMode: 'gua' },
  })
  expect(merged('bazi')).toEqual({
    launchPrompt: '能成吗',
    launchSendOpts: { ritualLaunchMode: 'bazi', followUpQuestion: '能成吗' },
  })
})

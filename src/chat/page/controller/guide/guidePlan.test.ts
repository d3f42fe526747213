/*
 * Checks the guide's decisions without a page: chips that a step doesn't know, the outcome read
 * from the messages, and the moods drawn.
 */
import { expect, test } from 'vitest'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { cemingGuideOutcome } from './cemingGuideOutcome.ts'
import { pickGuideChips } from './guideMoodPrompts.ts'
import { EMPTY_GUIDE_PLAN, type GuideStep, nextGuideStep } from './guidePlan.ts'

test.each<[GuideStep, string]>([
  ['intro', '随便聊聊'],
  ['gift', '继续测'],
  ['abort', '测一测'],
])('step %s has no answer %s', (step, chip) => {
  expect(nextGuideStep(step, chip)).toEqual(EMPTY_GUIDE_PLAN)
})

const READY = '解名报告写好了，点开报告卡细读。'
const FAILED = '解名报告这次没能写成，稍后可以再让我测一次。'

test.each([
  { name: 'the newest word counts', texts: ['问', FAILED, READY], anchorId: '0', outcome: 'ready' },
  { name: 'also when it is bad news', texts: ['问', READY, FAILED], anchorId: '0', outcome: 'failed' },
  { name: 'an earlier report is another one', texts: [READY, '问'], anchorId: '0', outcome: null },
  { name: 'an empty chat has no message before', texts: [READY], anchorId: null, outcome: 'ready' },
  { name: 'a message that is gone tells nothing', texts: [READY], anchorId: 'gone', outcome: null },
])('$name', ({ texts, anchorId, outcome }) => {
  // The ids are the indexes as text, so anchorId '0' leaves out the first message: of READY and
  // '问' only '问' is searched, which gives null.
  const messages = texts.map((text, id) => ({ id: `${id}`, text, role: 'avatar' }) as ChatMessageRecord)
  expect(cemingGuideOutcome(messages, { anchorId })).toBe(outcome)
})

test('three different moods are offered', () => {
  // With 0 each round swaps with the front, which leaves the second, third and fourth prompt
  // there.
  expect(new Set(pickGuideChips(() => 0)).size).toBe(3)
})

/*
 * Checks which topics home suggests, in which order and under which labels. Most cases pass a
 * conversation through recallTopic and hand the result to buildTopicSuggestions, against a fixed
 * now, so that the ages in the labels don't depend on the day of the run.
 */
import { expect, test } from 'vitest'
import { buildTopicSuggestions, recallTopic, topicRecencyLabel } from './topicSuggestions.ts'

const NOW_MS = Date.parse('2026-05-03T10:00:00+08:00')
const hoursAgo = (hours: number) => new Date(NOW_MS - hours * 3_600_000).toISOString()
/**
 * 47 hours are one full day and 23 hours, which still counts as yesterday.
 */
const last = (topicText: string) => ({ topicText, sourceRef: null, lastActiveAt: hoursAgo(47) })
const today = { topic: { label: '今日一问', question: '有什么话，你想说却一直没说？' } }

test('the last conversation comes first, its words without their punctuation', () => {
  const topics = buildTopicSuggestions(recallTopic(last('要不要换工作？！'), false, NOW_MS), today)
  expect(topics).toMatchObject([
    { label: '来自 · 昨天的对话', question: '上次说的要不要换工作，帮我再看看。' },
    { label: '来自 · 众人常问' },
    { label: '今日一问' },
  ])
})

test.each([
  {
    name: 'until it is known, its place stays free',
    recalled: undefined,
    pending: true,
    first: '来自 · 众人常问',
  },
  { name: 'without one there is another', recalled: null, pending: false, first: '来自 · 明途' },
  {
    name: 'so there is for a private text',
    recalled: last('找王医生'),
    pending: false,
    first: '来自 · 明途',
  },
  { name: 'and for mere punctuation', recalled: last('？？'), pending: false, first: '来自 · 明途' },
])('$name', ({ recalled, pending, first }) => {
  // A blank label and an empty question make today's topic incomplete, so it is dropped and the
  // common one comes last.
  const topics = buildTopicSuggestions(recallTopic(recalled, pending, NOW_MS), {
    topic: { label: ' ', question: '' },
  })
  expect(topics[0]?.label).toBe(first)
  expect(topics.at(-1)?.label).toBe('来自 · 众人常问')
})

// A time 5 hours ahead gives floor(-5 / 24) = -1 and reads as today; 73 hours give 3 days; an
// empty time can't be parsed and gets the label without a day.
test.each([
  [hoursAgo(-5), '来自 · 今天聊过的'],
  [hoursAgo(23), '来自 · 今天聊过的'],
  [hoursAgo(73), '来自 · 3 天前的对话'],
  ['', '来自 · 最近的对话'],
])('a conversation of %s reads "%s"', (lastActiveAt, label) => {
  expect(topicRecencyLabel(lastActiveAt, NOW_MS)).toBe(label)
})

/*
 * Makes the short list of topics that home offers. recallTopic turns the last conversation into a
 * state with a topic, a pending flag or neither, and buildTopicSuggestions joins that state with
 * today's topic around a fixed common one. The ids are constant for each place in the list,
 * whatever topic fills it.
 */
import type { HomeTopicRecall } from '@/api/home/parseHomeTopicRecall.ts'
import { isNonBlankString } from '@/shared/values.ts'
import { filterTopicText } from './filterTopicText.ts'

/** Something to take up with the master. */
export interface TopicSuggestion {
  id: string
  label: string
  question: string
}

type Topic = Omit<TopicSuggestion, 'id'>

/** What is known of a topic that comes from the server. */
interface TopicState {
  topic?: Topic | null
  pending?: boolean
}

const DEFAULT_TOPIC: Topic = { label: '来自 · 明途', question: '有件事放不下，想慢慢跟老师说说。' }
const COMMON_TOPIC: Topic = {
  label: '来自 · 众人常问',
  question: '工作去留、时机取舍，我有件拿不准的事想问问。',
}

export function buildTopicSuggestions(recalled: TopicState, today: TopicState): TopicSuggestion[] {
  // While the answer is pending this is false and the place stays out of the list, so no default
  // topic shows up only to be replaced a moment later.
  const recent = isComplete(recalled.topic) ? recalled.topic : !recalled.pending && DEFAULT_TOPIC
  return [
    ...(recent ? [{ id: 'topic-recent-chat', ...recent }] : []),
    { id: 'topic-interview', ...COMMON_TOPIC },
    ...(isComplete(today.topic) ? [{ id: 'topic-today-ganzhi', ...today.topic }] : []),
  ]
}

/**
 * Blank strings count as missing, so a topic with only a label or only a question is never shown.
 */
const isComplete = (topic: Topic | null | undefined): topic is Topic =>
  isNonBlankString(topic?.label) && isNonBlankString(topic?.question)

const TRAILING_PUNCTUATION = /[!,.;?、。！，；？]+$/

/** The user's last conversation as a topic, unless its text shouldn't stand on the home page. */
export function recallTopic(
  recalled: HomeTopicRecall['topic'] | undefined,
  pending: boolean,
  nowMs: number,
): TopicState {
  if (!recalled) return { pending }
  const { text, safe } = filterTopicText(recalled.topicText)
  // The subject is set into the middle of a sentence, where its own closing marks would clash with
  // the comma that follows. A text of mere marks such as ？？ becomes empty here and is turned away
  // below.
  const subject = text.replace(TRAILING_PUNCTUATION, '')
  // Without a pending flag the empty state means that nothing will come, which lets the default
  // topic take the place.
  if (!safe || !subject) return {}
  const label = topicRecencyLabel(recalled.lastActiveAt, nowMs)
  return { topic: { label, question: `上次说的${subject}，帮我再看看。` } }
}

const DAY_MS = 24 * 60 * 60 * 1000

export function topicRecencyLabel(lastActiveAt: string, nowMs: number): string {
  // Counts full spans of 24 hours, not calendar dates: 23 hours give 0, 47 give 1 and 73 give 3.
  const days = Math.floor((nowMs - Date.parse(lastActiveAt)) / DAY_MS)
  if (Number.isNaN(days)) return '来自 · 最近的对话'
  if (days <= 0) return '来自 · 今天聊过的'
  return days === 1 ? '来自 · 昨天的对话' : `来自 · ${days} 天前的对话`
}

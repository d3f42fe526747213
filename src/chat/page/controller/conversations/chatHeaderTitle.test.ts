/*
 * Checks which title wins when the master writes, waits for the user, or asks which person is
 * meant. Each case puts its cards into a fresh chat state with an active run and compares the
 * words in the header.
 */
import { expect, test } from 'vitest'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { initialChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { chatHeaderTitle } from './chatHeaderTitle.ts'

const running = (kind: string, payload?: unknown): ChatCard => ({
  id: kind,
  kind,
  status: 'running',
  payload,
  runId: 'run',
})
/**
 * A lookup that found more than one possible person; here one candidate is enough, as the error
 * marks it.
 */
const ambiguous = { error: 'ambiguous', candidates: [{ id: '1', label: '妈妈' }] }

test.each([
  { name: 'the master writes', cards: [running('tool')], title: '正在输入...' },
  { name: 'he waits for a birth', cards: [running('bazi_birth')], title: '等待用户输入...' },
  { name: 'he waits for a choice', cards: [running('ask_choice')], title: '岑老师' },
  {
    name: 'he asks whom he should look at',
    cards: [{ ...running('tool', ambiguous), status: 'done' as const }],
    title: '岑老师',
  },
  {
    name: 'he asks that without naming his run',
    cards: [{ id: 'lookup', kind: 'tool', payload: ambiguous }],
    title: '岑老师',
  },
  {
    name: 'he once asked whom he should look at',
    cards: [{ ...running('tool', ambiguous), runId: 'earlier' }],
    title: '正在输入...',
  },
  {
    name: 'he knows whom he looks at',
    cards: [running('tool', { subjectId: '1' })],
    title: '正在输入...',
  },
])('$name', ({ cards, title }) => {
  const state = initialChatStoreState()
  // The cards made by running() belong to this run. The one from "earlier" doesn't, so its old
  // question no longer hides the writing title.
  const chat = { ...state, chat: { ...state.chat, activeRunId: 'run' }, inlineCards: cards }
  expect(chatHeaderTitle(chat, { main: null, subs: [] }, '岑老师')).toBe(title)
})

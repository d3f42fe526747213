import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { normalizeVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'

/** The master works on an answer of which nothing can be read yet. */
export function isReplyTyping({ chat }: Pick<ChatStoreState, 'chat'>): boolean {
  const { activeRunId, streamingId, messages } = chat
  return activeRunId !== null || messages.some(({ id, text }) => id === streamingId && text === '')
}

/** The tool that the run uses now, for the line "…正在…". */
export function runningToolName({ chat, inlineCards }: Pick<ChatStoreState, 'chat' | 'inlineCards'>) {
  const { activeRunId } = chat
  return inlineCards.find(
    ({ status, toolName, runId }) =>
      status === 'running' && toolName && (activeRunId === null || runId === activeRunId),
  )?.toolName
}

export const lastAvatarMessageId = (messages: readonly ChatMessageRecord[]) =>
  messages.findLast(({ role }) => role === 'avatar')?.id

/** The user's last questions are more than the answers that follow them. */
export function isAnswerMissing(messages: readonly ChatMessageRecord[]): boolean {
  // An answer that has only begun can stand between two questions.
  const said = messages.filter(({ text }) => normalizeVisibleText(text) !== '')
  const lastQuestion = said.findLastIndex(({ role }) => role === 'user')
  const before = said.slice(0, lastQuestion + 1).findLastIndex(({ role }) => role !== 'user')
  const answers = new Set(said.slice(lastQuestion + 1).map(({ id, runId }) => runId ?? id))
  return lastQuestion - before > answers.size
}

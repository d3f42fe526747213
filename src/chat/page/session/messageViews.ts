import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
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

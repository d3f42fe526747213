import { registerPersonalData } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { keepWhere } from './appendUnique.ts'
import type { ChatMessageRecord } from './messages/ChatMessageRecord.ts'
import { belongsToRun } from './messages/runMessages.ts'
import { createChatStore } from './store/createChatStore.ts'

type History = readonly ChatMessageRecord[]

/** The chat of the app. What it confirms or withdraws, the cached history gains or loses. */
export const useChatStore = createChatStore({
  onCommitHistory(message, conversationId) {
    queryClient.setQueryData<History>(queryKeys.history(conversationId), (history = []) =>
      history.some(({ id }) => id === message.id) ? history : [...history, message],
    )
  },
  onRetractHistory(runId, conversationId) {
    queryClient.setQueryData<History>(
      queryKeys.history(conversationId),
      history => history && keepWhere(history, message => !belongsToRun(message, runId)),
    )
  },
})

registerPersonalData(() => useChatStore.getState().resetChat())

/*
 * Creates the chat store that the app shares and connects it to the query cache and to the logout,
 * through callbacks that the store calls.
 */
import { registerPersonalData } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { refreshReportLists } from '@/state/refreshReportLists.ts'
import { keepWhere } from './appendUnique.ts'
import type { ChatMessageRecord } from './messages/ChatMessageRecord.ts'
import { belongsToRun } from './messages/runMessages.ts'
import { createChatStore } from './store/createChatStore.ts'

type History = readonly ChatMessageRecord[]

/** The chat of the app. The cached history follows what it confirms and withdraws, the lists of reports what it brings. */
export const useChatStore = createChatStore({
  onCommitHistory(message, conversationId) {
    // Starts a list when none is cached. A message whose id is already there returns the same
    // array, so a repeated commit adds nothing.
    queryClient.setQueryData<History>(queryKeys.history(conversationId), (history = []) =>
      history.some(({ id }) => id === message.id) ? history : [...history, message],
    )
  },
  onRetractHistory(runId, conversationId) {
    // With nothing cached the updater returns undefined, which setQueryData takes as no change, so
    // a withdrawal doesn't create an empty history.
    queryClient.setQueryData<History>(
      queryKeys.history(conversationId),
      history => history && keepWhere(history, message => !belongsToRun(message, runId)),
    )
  },
  onReport: refreshReportLists,
})

registerPersonalData(() => useChatStore.getState().resetChat())

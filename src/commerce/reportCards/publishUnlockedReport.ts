import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'

/** Opens the report wherever it stands: in the chat's cards and in every list. */
export function publishUnlockedReport(artifactId: string) {
  useChatStore.getState().markReportUnlocked(artifactId)
  void queryClient.invalidateQueries({ queryKey: queryKeys.myReportsAll() })
  void queryClient.invalidateQueries({
    predicate: ({ queryKey: [first, , third] }) => first === 'subjects' && third === 'reports',
  })
  void queryClient.invalidateQueries({ queryKey: queryKeys.reportCardsAll() })
}

import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { refreshReportLists } from '@/state/refreshReportLists.ts'

/** Opens the report wherever it stands: in the chat's cards and in every list. */
export function publishUnlockedReport(artifactId: string) {
  useChatStore.getState().markReportUnlocked(artifactId)
  refreshReportLists()
}

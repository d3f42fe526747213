import { queryClient } from './queryClient.ts'
import { queryKeys } from './queryKeys.ts'

/** A report was written or unlocked: whatever lists or counts reports and their cards has to ask again. */
export function refreshReportLists() {
  for (const queryKey of [
    queryKeys.myReportsAll(),
    queryKeys.subjectsContacts(),
    queryKeys.reportCardsAll(),
  ]) {
    void queryClient.invalidateQueries({ queryKey })
  }
  void queryClient.invalidateQueries({
    predicate: ({ queryKey: [first, , third] }) => first === 'subjects' && third === 'reports',
  })
}

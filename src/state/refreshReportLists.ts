import { loadAnew } from './loadAnew.ts'
import { queryClient } from './queryClient.ts'
import { queryKeys } from './queryKeys.ts'

/** A report was written or unlocked: whatever lists or counts reports and their cards has to ask again. */
export function refreshReportLists() {
  const reportsOfPeople = queryClient.getQueryCache().findAll({
    predicate: ({ queryKey: [first, , third] }) => first === 'subjects' && third === 'reports',
  })
  for (const queryKey of [
    queryKeys.myReportsAll(),
    queryKeys.subjectsContacts(),
    queryKeys.reportCardsAll(),
    ...reportsOfPeople.map(({ queryKey }) => queryKey),
  ]) {
    loadAnew(queryClient, queryKey)
  }
}

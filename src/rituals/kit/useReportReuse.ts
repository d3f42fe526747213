import { useSubjectReports } from '@/state/hooks/reportHooks.ts'
import type { LockedReport, RitualProps } from '../overlay/RitualProps.ts'
import { existingReportAction, reportLockFor, reportLockMap } from '../payloads/reportLocks.ts'

/** For the chooser among a person's earlier reports, while it is open. */
export function useReportReuse(
  { answer, onOpenLockedReport, run }: RitualProps,
  subjectId: string,
  isChoosing: boolean,
) {
  const { data: stored } = useSubjectReports(subjectId, undefined, undefined, isChoosing)
  const locks = stored && reportLockMap(stored.items)
  const lockedFor = (artifactId: string) => reportLockFor(locks, artifactId)

  return {
    lockedFor,
    async reuse(report: LockedReport, result: object) {
      const mustUnlock = existingReportAction(lockedFor(report.artifactId)) === 'unlock'
      // The way to unlock it would open behind the ritual.
      if ((await answer(result)) && run.hasTaken(result) && mustUnlock) onOpenLockedReport(report)
    },
  }
}

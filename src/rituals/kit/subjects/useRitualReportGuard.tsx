import { useBaziReportGuard } from '@/account/profile/useBaziReportGuard.tsx'
import type { Subject } from '@/shared/Subject.ts'

/** The guard of birth-chart reports, whose dialog here stands over the ritual's room, in the light colours of the pages. */
export function useRitualReportGuard(stored: Subject | null) {
  const { submit, dialog } = useBaziReportGuard(stored)
  return { submit, dialog: <div className="tv-theme-champagne relative z-140">{dialog}</div> }
}

import { useBaziReportGuard } from '@/account/profile/useBaziReportGuard.tsx'

/** The guard of birth-chart reports, whose dialog here stands over the ritual's room, in the light colours of the pages. */
export function useRitualReportGuard() {
  const { submit, dialog } = useBaziReportGuard()
  return { submit, dialog: <div className="tv-theme-champagne relative z-140">{dialog}</div> }
}

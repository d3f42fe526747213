/*
 * Loads a report and its photos side by side, and returns them as separate states so that slow
 * photos do not hold up the text. The report state comes from the shared loader or from the
 * preview. A failure of the photos ends as an empty list.
 */
import { useCallback, useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportPhoto } from '@/api/reportEndpoints.ts'
import type { ReportState } from '@/reports/frame/ReportKind.ts'
import { loadReport, useReportState } from '@/reports/frame/useReport.ts'
import { type GuanxiangReportData, guanxiangReportKind } from './guanxiangReportKind.ts'

/** Null until they are known. */
export type ReportPhotos = readonly ReportPhoto[] | null

/** The report, or the preview where none is asked for. The photos that it was made from may come later. */
export function useGuanxiangReport({ artifactId = '', preview }: Readonly<Record<string, string>>) {
  const [photos, setPhotos] = useState<ReportPhotos>(null)
  // Remembers the newest photo request, so that a late answer to an earlier one is ignored and
  // cannot replace the photos of the current report.
  const lastRequest = useRef<Promise<ReportPhotos>>(undefined)
  const load = useCallback(async (): Promise<ReportState<GuanxiangReportData>> => {
    const request = loadPhotos(artifactId)
    lastRequest.current = request
    setPhotos(null)
    void request.then(found => lastRequest.current === request && setPhotos(found))
    // An id wins over the preview flag. With neither, the shared loader is called with an empty
    // id.
    if (artifactId || preview !== '1') return loadReport(guanxiangReportKind, artifactId)
    const { GUANXIANG_PREVIEW_REPORT } = await import('../guanxiangPreviewReport.ts')
    return { kind: 'shown', data: { form: 'structured', report: GUANXIANG_PREVIEW_REPORT } }
  }, [artifactId, preview])
  return { report: useReportState(guanxiangReportKind, load), photos }
}

/** A report is worth reading without them. */
async function loadPhotos(artifactId: string): Promise<readonly ReportPhoto[]> {
  if (!artifactId) return []
  try {
    const { photos } = await quietApiClient.getGuanxiangReportPhotos({ artifactId })
    // Drops empty entries and photos without an address. An answer without a list throws here and
    // is caught below.
    return photos.filter(photo => photo?.url)
  } catch {
    return []
  }
}

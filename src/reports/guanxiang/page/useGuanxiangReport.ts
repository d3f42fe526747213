import { useCallback, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportPhoto } from '@/api/reportEndpoints.ts'
import type { ReportState } from '@/reports/frame/ReportKind.ts'
import { loadReport, useReportState } from '@/reports/frame/useReport.ts'
import { type GuanxiangReportData, guanxiangReportKind } from './guanxiangReportKind.ts'

/** The report with the photos that it was made from, or the preview where none is asked for. */
export function useGuanxiangReport({ artifactId = '', preview }: Readonly<Record<string, string>>) {
  const [photos, setPhotos] = useState<readonly ReportPhoto[]>([])
  const load = useCallback(async (): Promise<ReportState<GuanxiangReportData>> => {
    if (!artifactId && preview === '1') {
      const { GUANXIANG_PREVIEW_REPORT } = await import('../guanxiangPreviewReport.ts')
      return { kind: 'shown', data: { form: 'structured', report: GUANXIANG_PREVIEW_REPORT } }
    }
    const photosRequest = artifactId ? loadPhotos(artifactId) : []
    const state = await loadReport(guanxiangReportKind, artifactId)
    setPhotos(await photosRequest)
    return state
  }, [artifactId, preview])
  return { report: useReportState(guanxiangReportKind, load), photos }
}

/** A report is worth reading without them. */
async function loadPhotos(artifactId: string): Promise<readonly ReportPhoto[]> {
  try {
    const { photos } = await quietApiClient.getGuanxiangReportPhotos({ artifactId })
    return Array.isArray(photos) ? photos : []
  } catch {
    return []
  }
}

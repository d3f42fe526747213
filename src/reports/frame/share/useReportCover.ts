import { useEffect, useState } from 'react'
import { reportCoverRenderer } from '@/platform/reportCoverRenderer.ts'
import type { ReportCoverModel } from '../ReportKind.ts'

/** The picture that a shared report shows of itself; null where none is drawn. */
export function useReportCover(model: ReportCoverModel | null, canvasId: string): string | null {
  const [cover, setCover] = useState<string | null>(null)
  useEffect(() => {
    setCover(null)
    if (!model) return
    let isCurrent = true
    reportCoverRenderer.render({ canvasId, model }).then(
      image => isCurrent && setCover(image),
      () => {},
    )
    return () => {
      isCurrent = false
    }
  }, [model, canvasId])
  return cover
}

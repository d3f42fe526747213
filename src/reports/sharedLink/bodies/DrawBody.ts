import type { ReactNode } from 'react'
import type { SharedReportFull } from '@/api/reportEndpoints.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'

/** Gives nothing for a report that its view can't draw. */
export type DrawBody = (shared: SharedReportFull, view?: SharedReportView) => ReactNode

import type { ReactNode } from 'react'
import type { SharedReportFull } from '@/api/reportEndpoints.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { type SharedReportView, sharedReportType } from '@/shared/shareTexts.ts'
import type { DrawBody } from './bodies/DrawBody.ts'

const BODIES: Readonly<Record<ReportType, () => Promise<{ default: DrawBody }>>> = {
  bazi: () => import('./bodies/sharedBirthChart.tsx'),
  liuyao: () => import('./bodies/sharedHexagram.tsx'),
  hepan: () => import('./bodies/sharedPairing.tsx'),
  zeshi: () => import('./bodies/sharedDays.tsx'),
  ceming: () => import('./bodies/sharedName.tsx'),
  guanxiang: () => import('./bodies/sharedFaceOrPalm.tsx'),
}

/** The report as its own page shows it. Only the code of its kind is loaded. */
export async function drawSharedReport(
  shared: SharedReportFull,
  view?: SharedReportView,
): Promise<ReactNode> {
  const type = sharedReportType(textOf(shared.skill))
  const body = type && (await BODIES[type]())
  return body?.default(shared, view) ?? null
}

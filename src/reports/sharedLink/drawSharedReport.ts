import type { ReactNode } from 'react'
import type { SharedReportFull } from '@/api/reportEndpoints.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'
import type { DrawBody } from './bodies/DrawBody.ts'

/** By a word in the name of the skill. The first match counts: "guanxiang" holds "gua". */
const BODIES: readonly [word: string, load: () => Promise<{ default: DrawBody }>][] = [
  ['ceming', () => import('./bodies/sharedName.tsx')],
  ['guanxiang', () => import('./bodies/sharedFaceOrPalm.tsx')],
  ['liuyao', () => import('./bodies/sharedHexagram.tsx')],
  ['gua', () => import('./bodies/sharedHexagram.tsx')],
  ['hepan', () => import('./bodies/sharedPairing.tsx')],
  ['zeshi', () => import('./bodies/sharedDays.tsx')],
  ['bazi', () => import('./bodies/sharedBirthChart.tsx')],
]

/** The report as its own page shows it. Only the code of its kind is loaded. */
export async function drawSharedReport(
  shared: SharedReportFull,
  view?: SharedReportView,
): Promise<ReactNode> {
  const skill = textOf(shared.skill).toLowerCase()
  const body = await BODIES.find(([word]) => skill.includes(word))?.[1]()
  return body?.default(shared, view) ?? null
}

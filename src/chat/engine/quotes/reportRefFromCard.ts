import { isText } from '@/shared/isText.ts'
import { mingshuArtifactId } from '@/shared/reports/mingshuArtifactId.ts'
import {
  REPORT_NAMES,
  REPORT_TYPES,
  SKILL_REPORT_TITLES,
  type SkillId,
} from '@/shared/reports/reportTypes.ts'
import type { ChatCard } from '../cards/ChatCard.ts'
import { reportOpenKeyFromPayload, reportOpenKeyOf } from '../cards/ReportOpenKey.ts'

/** Of the cast's and the report's card. A face or palm reading is neither quoted nor rated. */
const CARD_KIND_SKILL_IDS: ReadonlyMap<string, SkillId> = new Map(
  REPORT_TYPES.filter(type => type !== 'guanxiang').flatMap(type => {
    const { reportKind, skillId } = REPORT_NAMES[type]
    return [type, reportKind].map(kind => [kind, skillId] as const)
  }),
)

export interface ReportRef {
  skillId: SkillId
  id: string
  name: string
  locked: boolean
}

/** The report that a card opens, as something to quote or to rate. */
export function reportRefFromCard(card: ChatCard | null | undefined): ReportRef | null {
  const key = reportOpenKeyOf(card?.payload)
  const skillId = CARD_KIND_SKILL_IDS.get(card?.kind ?? '')
  if (!card || !key || !skillId) return null
  const id = isText(key.artifactId) ? key.artifactId : isText(key.reportId) && mingshuArtifactId(key.reportId)
  if (!id) return null
  return { skillId, id, name: SKILL_REPORT_TITLES[skillId], locked: isCardReportLocked(card.payload) }
}

export function isCardReportLocked(payload: unknown): boolean {
  const key = reportOpenKeyOf(payload) ?? reportOpenKeyFromPayload(payload)
  return key?.locked === true
}

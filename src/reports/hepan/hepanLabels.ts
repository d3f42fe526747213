/*
 * Holds the wording for each relation and stage and joins the two with a dot: romance and during
 * give 婚恋 · 已经在处. The Record types make a missing wording a type error.
 */
import type { HepanRelation, HepanReportData, HepanStage } from './HepanReportData.ts'

export const HEPAN_RELATION_LABELS: Readonly<Record<HepanRelation, string>> = {
  romance: '婚恋',
  partner: '合伙',
  friend: '朋友',
}

const HEPAN_STAGE_LABELS: Readonly<Record<HepanRelation, Record<HepanStage, string>>> = {
  romance: { before: '还没在一起', during: '已经在处' },
  partner: { before: '还没搭伙', during: '已在合作' },
  friend: { before: '还不算熟', during: '已是老友' },
}

/** 婚恋 · 已经在处 */
export const hepanSubtitle = ({ relation, stage }: HepanReportData) =>
  `${HEPAN_RELATION_LABELS[relation]} · ${HEPAN_STAGE_LABELS[relation][stage]}`

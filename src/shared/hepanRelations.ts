/**
 * Defines the relations and stages with their labels. The label records are keyed by types derived
 * from the lists, so a new entry won't compile until it has its labels.
 */
export const HEPAN_RELATIONS = ['romance', 'partner', 'friend'] as const
export type HepanRelation = (typeof HEPAN_RELATIONS)[number]
/** Whether the two are in that relation already. */
export const HEPAN_STAGES = ['before', 'during'] as const
export type HepanStage = (typeof HEPAN_STAGES)[number]

export const HEPAN_RELATION_LABELS: Readonly<Record<HepanRelation, string>> = {
  romance: '婚恋',
  partner: '合伙',
  friend: '朋友',
}

export const HEPAN_STAGE_LABELS: Readonly<Record<HepanRelation, Record<HepanStage, string>>> = {
  romance: { before: '还没在一起', during: '已经在处' },
  partner: { before: '还没搭伙', during: '已在合作' },
  friend: { before: '还不算熟', during: '已是老友' },
}

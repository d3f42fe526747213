import { baziChartFromPayload, liuyaoArtifactFromPayload } from '@/chat/engine/cards/artifacts.ts'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { isReportBehindCard } from '@/chat/engine/cards/cardPredicates.ts'
import { type CemingSummary, parseCemingSummary } from '@/chat/engine/cards/parseCemingSummary.ts'
import { numberOf, textFields, textOf } from '@/shared/looseFields.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import type { GuaCardData } from './recaps/GuaCard.tsx'
import { type HepanRecap, parseHepanRecap } from './recaps/parseHepanRecap.ts'
import { parseZeshiRecap, type ZeshiRecap } from './recaps/parseZeshiRecap.ts'

export type CardContent =
  /** Shown through another card. */
  | { kind: 'none' }
  | { kind: 'hexagram'; data: GuaCardData }
  | { kind: 'chart'; data: PlainObject }
  | { kind: 'name'; data: CemingSummary }
  | { kind: 'match'; data: HepanRecap }
  | { kind: 'days'; data: ZeshiRecap }
  | { kind: 'photo' }
  /** Nothing to show but, at most, the way to a report of this kind. */
  | { kind: 'plain'; reportKind?: 'guashu' | 'mingshu' }

const PLAIN: CardContent = { kind: 'plain' }

/** What a card shows; the first rule that fits counts. */
export function readCardContent(card: ChatCard): CardContent {
  const { kind, status, payload } = card
  if (isReportBehindCard(card)) return { kind: 'none' }
  if (status !== 'done') return PLAIN
  switch (kind) {
    case 'liuyao': {
      const data = liuyaoCardData(payload)
      return data ? { kind: 'hexagram', data } : { kind: 'plain', reportKind: 'guashu' }
    }
    case 'bazi': {
      const data = baziChartFromPayload(payload)
      return data ? { kind: 'chart', data } : { kind: 'plain', reportKind: 'mingshu' }
    }
    case 'ceming': {
      const data = parseCemingSummary(payload)
      return data ? { kind: 'name', data } : PLAIN
    }
    case 'hepan': {
      const data = parseHepanRecap(payload)
      return data ? { kind: 'match', data } : PLAIN
    }
    case 'zeshi': {
      const data = parseZeshiRecap(payload)
      return data ? { kind: 'days', data } : PLAIN
    }
    case 'guanxiang':
      return { kind: 'photo' }
    default:
      return PLAIN
  }
}

function liuyaoCardData(payload: unknown): GuaCardData | null {
  const primary = asPlainObject(liuyaoArtifactFromPayload(payload)?.primary)
  if (!primary || !Array.isArray(primary.lines) || primary.lines.length === 0) return null
  return {
    ...textFields(primary, ['judge', 'up', 'lo', 'upWx', 'loWx']),
    lines: primary.lines.map(line => (line === 1 ? 1 : 0)),
    name: textOf(primary.name) || '卦',
    trendText: textOf(asPlainObject(primary.trend)?.text),
    dong: numberOf(primary.dong),
  }
}

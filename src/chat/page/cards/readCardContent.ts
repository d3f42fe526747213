/*
 * Decides what a chat card shows, by turning its loose payload into one of a fixed set of
 * contents. `readCardContent` sorts out cards shown elsewhere, unknown kinds and unfinished casts,
 * and leaves the rest to the reader for their kind. A reader that can't make sense of its payload
 * answers with plain content and doesn't throw on its own account. The views can then rely on
 * `data` being there for the kinds that have it.
 */
import { baziChartFromPayload, liuyaoArtifactFromPayload } from '@/chat/engine/cards/artifacts.ts'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { isReportBehindCard } from '@/chat/engine/cards/cardPredicates.ts'
import { type CemingSummary, parseCemingSummary } from '@/chat/engine/cards/parseCemingSummary.ts'
import { numberOf, textFields, textOf } from '@/shared/looseFields.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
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

/** What the card of a finished cast shows. */
const READERS: Readonly<Record<ReportType, (payload: unknown) => CardContent>> = {
  bazi(payload) {
    const data = baziChartFromPayload(payload)
    // A missing chart doesn't rule out a report, so the kind is kept for the way to it. The
    // readers for matches, days and names keep no such kind.
    return data ? { kind: 'chart', data } : { kind: 'plain', reportKind: 'mingshu' }
  },
  liuyao(payload) {
    const data = liuyaoCardData(payload)
    return data ? { kind: 'hexagram', data } : { kind: 'plain', reportKind: 'guashu' }
  },
  hepan(payload) {
    const data = parseHepanRecap(payload)
    return data ? { kind: 'match', data } : PLAIN
  },
  zeshi(payload) {
    const data = parseZeshiRecap(payload)
    return data ? { kind: 'days', data } : PLAIN
  },
  ceming(payload) {
    const data = parseCemingSummary(payload)
    return data ? { kind: 'name', data } : PLAIN
  },
  guanxiang: () => ({ kind: 'photo' }),
}

export function readCardContent(card: ChatCard): CardContent {
  // This has to come first: a card that stands behind another shows nothing, whatever its kind or
  // status.
  if (isReportBehindCard(card)) return { kind: 'none' }
  const { kind, status, payload } = card
  return isReportType(kind) && status === 'done' ? READERS[kind](payload) : PLAIN
}

function liuyaoCardData(payload: unknown): GuaCardData | null {
  const primary = asPlainObject(liuyaoArtifactFromPayload(payload)?.primary)
  // A hexagram without lines can't be drawn, so null sends it to the plain card. In the lines that
  // do come through, everything but the number 1 becomes 0: [1, '1', 2] is read as [1, 0, 0].
  if (!primary || !Array.isArray(primary.lines) || primary.lines.length === 0) return null
  return {
    ...textFields(primary, ['judge', 'up', 'lo', 'upWx', 'loWx']),
    lines: primary.lines.map(line => (line === 1 ? 1 : 0)),
    name: textOf(primary.name) || '卦',
    trendText: textOf(asPlainObject(primary.trend)?.text),
    dong: numberOf(primary.dong),
  }
}

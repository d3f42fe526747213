import type { Gender } from '@/shared/Subject.ts'
import type { HexDiagramModel } from './HexDiagram.tsx'

/** A name and what was written about it. Texts that a report lacks are empty. */
export interface CemingReportData extends CemingReading {
  name: string
  /** The inborn trigram of the name, the one it has changed into, and the hexagram of both. */
  benKey: string
  bianKey: string
  hexName: string
  trendTag: string
  handle: CemingHandle | null
  hexDiagram: HexDiagramModel | null
  gender: Gender | null
  age: number | null
  /** The day on which the name was read, as 2026-05-03. */
  measuredAt: string
}

export interface CemingReading {
  /** How the house reads a name. */
  jiafaNote: string
  charMeanings: { ch: string; meaning: string }[]
  charSummary: string
  personalityQuote: string
  personality: string[]
  fortuneIntro: string
  fortuneTopics: FortuneTopic[]
  pointers: { strength: string; weakness: string; thisPhase: string } | null
}

/** The character that goes with the inborn trigram. */
export interface CemingHandle {
  trigram: string
  glyph: string
  img: string
  name: string
}

export const FORTUNE_KEYS = ['career', 'love', 'wealth', 'health', 'caution'] as const

export interface FortuneTopic {
  key: (typeof FORTUNE_KEYS)[number]
  label: string
  quote: string
  detail: string
}

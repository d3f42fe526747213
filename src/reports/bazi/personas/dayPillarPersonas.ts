/*
 * Joins six runs of personas into one list and indexes it by pair for the portrait.
 */
import { splitEmphasis } from '@/reports/kit/splitEmphasis.ts'
import { jiachenPersonas } from './jiachenPersonas.ts'
import { jiashenPersonas } from './jiashenPersonas.ts'
import { jiawuPersonas } from './jiawuPersonas.ts'
import { jiaxuPersonas } from './jiaxuPersonas.ts'
import { jiayinPersonas } from './jiayinPersonas.ts'
import { jiaziPersonas } from './jiaziPersonas.ts'

/** In the order of the cycle. */
export const DAY_PILLAR_PERSONAS = [
  ...jiaziPersonas,
  ...jiaxuPersonas,
  ...jiashenPersonas,
  ...jiawuPersonas,
  ...jiachenPersonas,
  ...jiayinPersonas,
]

/**
 * The pair becomes the key and emph goes into the split quote, so neither remains in the value. If
 * a pair came twice, the later entry would win.
 */
export const DAY_PILLAR_PERSONA_MAP = new Map(
  DAY_PILLAR_PERSONAS.map(({ gz, quote, emph, ...persona }) => [
    gz,
    { ...persona, quote: splitEmphasis(quote, emph) },
  ]),
)

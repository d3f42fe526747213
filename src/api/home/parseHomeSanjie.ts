/*
 * Reads the three fortunes of a period as a union told apart by `status`, so that the texts can be
 * reached only once they are ready.
 */
import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'

export interface SanjiePeriodLabel {
  ganZhi: string
  range: string
  rangeSegments: string[]
}

/** Wealth, health and career in a period; the server may still be writing them. */
export type HomeSanjie =
  | { status: 'generating' }
  | { status: 'ready'; wealth: string; health: string; career: string; periodLabel?: SanjiePeriodLabel }

export function parseHomeSanjie(body: unknown): HomeSanjie | null {
  const fields = asPlainObject(body)
  // Comes before the check of the texts, which would otherwise turn an unfinished answer into
  // null.
  if (fields?.status === 'generating') return { status: 'generating' }
  const { wealth, health, career } = fields ?? {}
  if (!isText(wealth) || !isText(health) || !isText(career)) return null
  const periodLabel = parsePeriodLabel(fields?.periodLabel)
  return { status: 'ready', wealth, health, career, ...(periodLabel && { periodLabel }) }
}

export function parsePeriodLabel(value: unknown): SanjiePeriodLabel | undefined {
  const { ganZhi, range, rangeSegments } = asPlainObject(value) ?? {}
  if (!isText(ganZhi) || !isText(range)) return undefined
  const segments = Array.isArray(rangeSegments) ? rangeSegments.filter(isText) : []
  // `rangeSegments` is never empty: with no usable segment, a range of '2026' gives ['2026'].
  return { ganZhi, range, rangeSegments: segments.length > 0 ? segments : [range] }
}

import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { clampStars } from '@/shared/charts/pentagon.ts'
import {
  HEPAN_RELATIONS,
  HEPAN_STAGES,
  type HepanRelation,
  type HepanStage,
} from '@/shared/hepanRelations.ts'
import { isText } from '@/shared/isText.ts'
import { recordsOf, textFields, textOf, textsOf } from '@/shared/looseFields.ts'
import { type Gender, isGender } from '@/shared/Subject.ts'
import { asPlainObject, isNonBlankString, isOneOf, type PlainObject } from '@/shared/values.ts'

/** How two persons match: "a" is the one who asked, "b" the other. */
export interface HepanReportData {
  relation: HepanRelation
  stage: HepanStage
  aName: string
  bName: string
  axes: HepanAxis[]
  /** The reading as a whole. */
  trend: string
  /** What to seek and what to avoid. */
  remind: string
  bless: string
  stageNote?: string
  /** Their zodiac animals. */
  zodA?: string
  zodB?: string
  genderA?: Gender
  genderB?: Gender
  charts?: { a: HepanChart; b: HepanChart }
}

/** One angle of the match. */
export interface HepanAxis {
  t: string
  /** From 0 to 5. */
  stars: number
  /** What in the two charts speaks for it. */
  why: string[]
  /** A weak point: its advice is a remedy. */
  low: boolean
  line: string
  how: string
}

export interface HepanChart {
  /** Year, month, day and hour. */
  pillars: HepanPillar[]
  /** The hour of birth is unknown. */
  sixOnly: boolean
  birthLine?: string
}

export interface HepanPillar {
  label: string
  gz: string | null
}

/** Throws what the page shows when the report is of another kind or incomplete. */
export function hepanReportFromArtifact({ body }: ReportArtifact): HepanReportData {
  const report = parseHepanReport(body)
  if (!report) throw new Error('合盘报告内容不完整，请稍后再试。')
  return report
}

/** Takes the report itself or the envelope around it; null for one that lacks what the page is built on. */
export function parseHepanReport(value: unknown): HepanReportData | null {
  const payload = asPlainObject(asPlainObject(value)?.body) ?? asPlainObject(value)
  if (!payload) return null
  const { relation, stage, genderA, genderB, stageNote, zodA, zodB } = payload
  const texts = textFields(payload, ['aName', 'bName', 'trend', 'remind', 'bless'])
  const axes = recordsOf(payload.axes).flatMap(axis => parseHepanAxis(axis) ?? [])
  const isWhole = Object.values(texts).every(isText) && axes.length > 0
  if (!isOneOf(HEPAN_RELATIONS, relation) || !isOneOf(HEPAN_STAGES, stage) || !isWhole) return null

  const charts = asPlainObject(payload.charts)
  const [a, b] = [parseHepanChart(charts?.a), parseHepanChart(charts?.b)]
  return {
    relation,
    stage,
    ...texts,
    axes,
    ...(isText(stageNote) && { stageNote }),
    ...(isText(zodA) && { zodA }),
    ...(isText(zodB) && { zodB }),
    ...(isGender(genderA) && { genderA }),
    ...(isGender(genderB) && { genderB }),
    ...(a && b && { charts: { a, b } }),
  }
}

function parseHepanAxis({ t, stars, why, low, line, how }: PlainObject): HepanAxis | null {
  if (!isText(t)) return null
  return {
    t,
    stars: clampStars(stars),
    why: textsOf(why),
    low: low === true,
    line: textOf(line),
    how: textOf(how),
  }
}

function parseHepanChart(value: unknown): HepanChart | null {
  const chart = asPlainObject(value)
  const pillars = recordsOf(chart?.pillars).map(({ label, gz }) => ({
    label: textOf(label),
    gz: typeof gz === 'string' ? gz : null,
  }))
  if (!chart || pillars.length === 0) return null
  const { sixOnly, birthLine } = chart
  return { pillars, sixOnly: sixOnly === true, ...(isNonBlankString(birthLine) && { birthLine }) }
}

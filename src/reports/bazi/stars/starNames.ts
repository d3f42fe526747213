import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import {
  type BirthChart,
  type MingshuReportBody,
  PILLAR_KEYS,
  type PillarKey,
} from '../data/MingshuReportData.ts'

type PillarStars = MingshuReportBody['shenSha']['byPillar']

/** The reading's stars stand in where the chart has none of its own. */
export const starsOfPillar = (chart: BirthChart, byPillar: PillarStars, key: PillarKey): string[] =>
  chart[key].shenSha.length > 0 ? chart[key].shenSha : byPillar[key]

/** Every star of the chart, as often as it occurs. */
export const collectShenshaNames = (chart: BirthChart, byPillar: PillarStars): string[] =>
  trimmedTexts(PILLAR_KEYS.flatMap(key => starsOfPillar(chart, byPillar, key)))

import type { ElementKey } from '@/shared/charts/chartSymbols.ts'

/** A birth-chart report: the chart that the engine computed, and what the master reads in it. */
export interface MingshuReportData {
  richChart: BirthChart
  report: MingshuReportBody
  safety: unknown
  source: { engineVersion: string }
  /** An ISO time. Its year is the report's "now", for as long as the report exists. */
  generatedAt: string
  artifactId?: string
  reportId?: string
  subjectLabel?: string
}

export const PILLAR_KEYS = ['year', 'month', 'day', 'time'] as const
export type PillarKey = (typeof PILLAR_KEYS)[number]

/** The stem of the day pillar is the day master. */
export interface BirthChart extends Record<PillarKey, ChartPillar> {
  gender?: 'male' | 'female'
  /** As in "1990-07-10". */
  solarDate: string
  /** In Chinese numerals, year first. */
  lunarDate: string
  birthHour?: number
  birthMinute?: number
  /** How much there is of each element. */
  wuxingCount: Record<ElementKey, number>
  mingGong: string
  taiYuan: string
  shenGong: string
  wangShuai?: StrengthAssessment
  /** Empty for a chart without gender. */
  daYun: LuckPeriod[]
}

export interface ChartPillar {
  /** The stem. */
  gan: string
  /** The branch. */
  zhi: string
  hideGan: string[]
  /** Empty on the day pillar. */
  shiShenGan: string
  shiShenZhi: string[]
  diShi: string
  selfDiShi: string
  xunKong: string
  naYin: string
  shenSha: string[]
}

/** How strong the day master is. */
export interface StrengthAssessment {
  /** "engine" once it is settled, "deferred" while it is left open. */
  resolution: string
  /** "qiang", "ruo" or "wubing". */
  verdict: string
  /** With a verdict a position from 0 (weak) to 100 (strong), without one a balance with a sign. */
  score?: number
  tierZh?: string
  deferReason: string
}

/** Ten years; the ages are nominal ones. */
export interface LuckPeriod {
  ganZhi: string
  startYear: number
  startAge: number
  endAge: number
  liuNian: FlowYear[]
}

export interface FlowYear {
  year: number
  age: number
  ganZhi: string
}

export interface MingshuReportBody {
  /** Who the day master is, as in "丙火日元 · 生于未月". */
  headline: { rizhuLabel: string }
  wangShuai: { verdict: string; reason: string }
  /** The useful and the harmful elements, the most important first. */
  yongJi: { yongShen: ElementNote[]; jiShen: ElementNote[] }
  pattern: { name: string }
  shenSha: {
    byPillar: Record<PillarKey, string[]>
    cards: { name: string; meaning: string }[]
    summary: string
  }
  prose: {
    zonglun: string[]
    geju: string[]
    xingge: string[]
    liuqin: { fumu: string[]; hunyin: string[]; zinv: string[] }
    jielun: string[]
  }
  /** The same in plain words. */
  baihua: Record<'zonglun' | 'yongji' | 'geju' | 'shensha' | 'liuqin' | 'dayun', string>
  health: string[]
  topics?: ReportTopics
  daYunNotes: { ganZhi: string; note: string }[]
  liuNianNotes: FlowYearNote[]
  tipThisYear: string
  tipNextYear: string
  /** The single tip of older reports. */
  tip: string
}

export interface ElementNote {
  /** Holds the element's character, perhaps among others. */
  element: string
  note: string
}

export const YEAR_TONES = ['good', 'neutral', 'bad'] as const
export type YearTone = (typeof YEAR_TONES)[number]

export interface FlowYearNote {
  year: number
  tone: YearTone
  tags: string[]
  note: string
}

export interface ReportTopics {
  study: { paras: string[] } | null
  career: { paras: string[]; yiye: TradePairing[] } | null
  /** `heHun`: the zodiac signs that suit, and those that don't. */
  marriage: { paras: string[]; heHun: { yi: string[]; ji: string[] } | null } | null
  /** `buKu`: the vaults of elements that the chart lacks. */
  body: { paras: string[]; buKu: { needed: boolean; missing: string[]; note?: string } | null } | null
  /** `fangWei`: directions and colours that do the person good. */
  quBi: { paras: string[]; fangWei: { fangWei: string[]; colors: string[] } | null } | null
}

/** Trades that suit whoever needs these elements. */
export interface TradePairing {
  elements: string[]
  words: string[]
}

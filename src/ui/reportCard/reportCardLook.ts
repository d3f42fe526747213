/*
 * Keeps the measures, colours and fixed texts of a report card's face, and decides from a list of
 * types whether the card stands for one type or for a bundle.
 */
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import type { IconName } from '../icons/iconName.ts'

const WIDTH = 168
const HEIGHT = 105

export const REPORT_CARD_FACE_SCALES = { native: 1, congrats: 1.55 } as const

export const REPORT_CARD_FACE_COLORS = {
  ground: '#ab4f44',
  icon: '#a54a40',
  paper: '#f9f6f0',
  inset: 'rgba(249,246,240,.38)',
  watermark: 'rgba(249,246,240,.10)',
  footnote: 'rgba(249,246,240,.72)',
} as const

export const REPORT_CARD_COUNT_COLORS = {
  footnote: 'rgba(249,246,240,.72)',
  title: '#f9f6f0',
  sub: 'rgba(249,246,240,.8)',
} as const

export const REPORT_CARD_FOOTNOTE = '塔维 · 报告卡'

/**
 * The `Record` over `ReportType` makes a type without a character a compile error.
 */
export const REPORT_CARD_WATERMARKS: Readonly<Record<ReportType, string>> = {
  bazi: '字',
  liuyao: '象',
  hepan: '盘',
  zeshi: '择',
  ceming: '名',
  guanxiang: '相',
}

/** Cards of several types in one. */
export const GIFT_CARD_FACE = { watermark: '礼', name: '一份礼物', icon: 'copy' } as const satisfies {
  watermark: string
  name: string
  icon: IconName
}

/** In design pixels. */
export const reportCardFaceSize = (scale: number) => ({
  width: Math.round(WIDTH * scale),
  height: Math.round(HEIGHT * scale),
})

export type ReportCardFaceKind = { kind: 'single'; type: ReportType } | { kind: 'bundle' }

/**
 * An empty list leaves `type` undefined and counts as a bundle, as does `['bazi', 'hepan']`; only
 * a list of exactly one is `single`.
 */
export function reportCardFaceKind([type, ...others]: readonly ReportType[]): ReportCardFaceKind {
  return type && others.length === 0 ? { kind: 'single', type } : { kind: 'bundle' }
}

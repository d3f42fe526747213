/*
 * Holds the fixed words of face and palm reports, with the Chinese texts that are shown for them.
 * Each list is a constant tuple whose members also form a union type, so the parser can test
 * incoming values against the same list the types come from. The label records are keyed by those
 * unions, so a key added to a list does not compile until its label is there too. A palm also has
 * a fixed order of parts, which the parser uses for sorting.
 */
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'

export const GUANXIANG_DIMENSION_KEYS = [
  'personality',
  'career',
  'wealth',
  'relationship',
  'stages',
  'health',
  'currentState',
] as const
export type GuanxiangDimensionKey = (typeof GUANXIANG_DIMENSION_KEYS)[number]

/** One character stands for each dimension. */
export const dimensionGlyph: Readonly<Record<GuanxiangDimensionKey, string>> = {
  personality: '性',
  career: '事',
  wealth: '财',
  relationship: '人',
  stages: '段',
  health: '健',
  currentState: '态',
}

/** How sure the master is of a conclusion. */
export const GUANXIANG_STRENGTH_LEVELS = ['strong', 'medium', 'tendency'] as const

export const PHOTO_CLARITY_GRADES = ['A', 'B', 'C'] as const
export type PhotoClarity = (typeof PHOTO_CLARITY_GRADES)[number]
export const photoClarityLabel: Readonly<Record<PhotoClarity, string>> = {
  A: '清晰',
  B: '良',
  C: '需补拍',
}

export const LIFE_PHASES = ['early', 'mid', 'late'] as const
export type LifePhase = (typeof LIFE_PHASES)[number]
export const stagePhaseLabel: Readonly<Record<LifePhase, string>> = {
  early: '铺垫',
  mid: '承载',
  late: '收成',
}

/** The three courts of a face, from the hairline to the chin. */
export const FACE_COURTS = ['upper', 'mid', 'lower'] as const
export type FaceCourt = (typeof FACE_COURTS)[number]

export const FACE_FEATURES = ['眉', '眼', '鼻', '口', '耳'] as const
export type FaceFeature = (typeof FACE_FEATURES)[number]

/**
 * Incoming lines are compared with these exact characters, and parseMainLines drops a line that is
 * named otherwise.
 */
export const MAIN_PALM_LINES = ['婚姻', '智慧', '事业', '生命'] as const
export type MainPalmLine = (typeof MAIN_PALM_LINES)[number]

export const MOUNT_ELEVATIONS = ['隆', '平', '陷'] as const
export type MountElevation = (typeof MOUNT_ELEVATIONS)[number]
export const mountElevationLabel: Readonly<Record<MountElevation, string>> = {
  隆: '隆起',
  平: '平',
  陷: '低陷',
}

/**
 * The position in this list is the sort rank, so moving an entry reorders the anchors and mounts
 * of palm reports.
 */
const PALM_PARTS = ['关门1', '关门2', '关门3', '太阳丘', '月亮丘']

/** Sorts the parts of a palm; one without a name, or with another, comes last. */
export function palmMountOrder(name?: string): number {
  // 太阳丘 gives 3. An unknown or missing name is not found, and the -1 becomes 5; left as -1 it
  // would sort first.
  const place = PALM_PARTS.indexOf(name ?? '')
  return place < 0 ? PALM_PARTS.length : place
}

/**
 * The clarity lines quote the words of photoClarityLabel, so the two have to change together.
 */
export const GUANXIANG_INFO_TEXTS = {
  clarity: [
    '照片清晰度影响能判断的范围。',
    '清晰 = 正面完整、可完整判断。',
    '良 = 大部分清晰，个别角度或区域看不清；看不清的地方我们直接跳过、不硬断。',
    '需补拍 = 遮挡或滤镜偏重，建议换一张更清楚的正面照。',
  ],
  santing: [
    '三庭 = 把脸从额头到下巴分成上、中、下三段，对应早年、中年、晚年三个人生阶段的相对分量。三段越接近，说明各阶段力量越均衡。',
  ],
} as const

/** Stamped on the photo. */
export const guanxiangKindTag: Readonly<Record<GuanxiangBranch, string>> = { face: '面相', palm: '手相' }

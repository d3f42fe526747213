import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type {
  FaceCourt,
  FaceFeature,
  GuanxiangDimensionKey,
  LifePhase,
  MainPalmLine,
  MountElevation,
  PhotoClarity,
} from './guanxiangVocabulary.ts'

/** A place on the photo, in fractions of its width and height. */
export interface PhotoPoint {
  x: number
  y: number
}

/** The older form of the report: titled texts. */
export interface GuanxiangNarrativeReport {
  artifactId: string
  variant: GuanxiangBranch
  title: string
  sections: NarrativeSection[]
  anchors: PhotoAnchor[]
  cardSummary?: string
  subjectLabel?: string
}

export interface NarrativeSection {
  title: string
  text: string
}

/** A part of the face or palm that the reading speaks of. The label stands for the first point. */
export interface PhotoAnchor {
  points: PhotoPoint[]
  part?: string
  /** One word, shown after the part. */
  detail?: string
  reading?: string
}

/** The newer form: rated dimensions, and what was seen in the single parts. Lists may be empty. */
export interface GuanxiangStructuredReport {
  variant: GuanxiangBranch
  subject: { label: string; sex?: '男' | '女'; age?: number }
  cardSummary: string
  photoClarity: PhotoClarity
  dimensions: GuanxiangDimension[]
  topics: { verdict: string; body: string }[]
  advice: { lead: string; text: string }[]
  anchors: PhotoAnchor[]
  santing?: Santing
  wuguan: { part: FaceFeature; note: string }[]
  wuguanSummary?: string
  moles?: string
  mainLines: { line: MainPalmLine; note: string; reading?: string }[]
  palmMounts: { mount: string; elevation: MountElevation }[]
  /** The hand that the anchors were placed on. */
  anchorPalmRole?: PalmRole
}

export type PalmRole = 'left_palm' | 'right_palm'

export interface GuanxiangDimension {
  key: GuanxiangDimensionKey
  name: string
  conclusion: string
  featureWords: string[]
  stages: LifeStage[]
}

export interface LifeStage {
  phase: LifePhase
  stageLabel: string
  desc: string
  current: boolean
}

/** How much room each court takes in the face. */
export interface Santing {
  readout: string
  segments: { part: FaceCourt; stageLabel: string; weight: number }[]
  legend: { title: string; note: string }[]
  plainTags: string[]
}

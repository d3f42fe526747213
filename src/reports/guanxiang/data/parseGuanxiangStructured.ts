/*
 * Turns the loosely typed body of a report artifact into a checked GuanxiangStructuredReport. The
 * artifact is first recognised by its list of dimensions, then its payload is read field by field.
 * Small readers return null for an entry they refuse, and readEntries leaves that entry out, so
 * one bad detail does not cost the whole report. Missing essentials do: the parser then returns
 * null, which guanxiangStructuredFromArtifact turns into an error with a text for the reader. Palm
 * reports are sorted last, before anything refers to an anchor by its index.
 */
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { trimmedText } from '@/shared/looseFields.ts'
import { asPlainObject, isFiniteNumber, isOneOf, type PlainObject } from '@/shared/values.ts'
import type {
  GuanxiangDimension,
  GuanxiangStructuredReport,
  PhotoAnchor,
  Santing,
} from './GuanxiangReportData.ts'
import {
  isPhotoPoint,
  parseAdviceItems,
  parseFeatureNotes,
  parsePalmMounts,
  parseVerdictItems,
  readEntries,
  trimmedTextList,
} from './guanxiangFields.ts'
import {
  FACE_COURTS,
  GUANXIANG_DIMENSION_KEYS,
  GUANXIANG_STRENGTH_LEVELS,
  LIFE_PHASES,
  MAIN_PALM_LINES,
  PHOTO_CLARITY_GRADES,
  palmMountOrder,
} from './guanxiangVocabulary.ts'

/**
 * The payload lies two levels down, at artifact.body.body; the outer body also carries fields such
 * as bodyKind. A level that is no plain object makes the result empty instead of throwing.
 */
const payloadOf = ({ body }: ReportArtifact) => asPlainObject(asPlainObject(body)?.body)

/**
 * Looks at the presence of the list and not at its content: an empty dimensions array still counts
 * as structured, and then fails in parsing.
 */
export const isStructuredGuanxiangArtifact = (artifact: ReportArtifact): boolean =>
  Array.isArray(payloadOf(artifact)?.dimensions)

/** Throws what the page shows when too little of the report is there. */
export function guanxiangStructuredFromArtifact(artifact: ReportArtifact): GuanxiangStructuredReport {
  const report = parseGuanxiangStructured(payloadOf(artifact))
  if (!report) throw new Error('观相报告数据不完整或非观相,无法展开。')
  return report
}

/** Null without a summary, a grade of the photo and at least one dimension; bad details are left out. */
export function parseGuanxiangStructured(value: unknown): GuanxiangStructuredReport | null {
  // A value that is no object is read as one without fields, so it ends in the null below like any
  // other incomplete report.
  const fields = asPlainObject(value) ?? {}
  const { photoClarity, anchorPalmRole } = fields
  const cardSummary = trimmedText(fields.cardSummary)
  const dimensions = readEntries(fields.dimensions, parseGuanxiangDimension)
  // Dimensions are counted after reading, so a list of three entries that are all refused is as
  // good as none. Everything read after this line may be missing.
  if (!cardSummary || !isOneOf(PHOTO_CLARITY_GRADES, photoClarity) || dimensions.length === 0) return null

  // Any variant other than 'palm' is taken as a face. The fields of both kinds are read regardless
  // of the variant.
  const report: GuanxiangStructuredReport = {
    variant: fields.variant === 'palm' ? 'palm' : 'face',
    subject: parseSubject(asPlainObject(fields.subject)),
    cardSummary,
    photoClarity,
    dimensions,
    topics: parseVerdictItems(fields.topics),
    advice: parseAdviceItems(fields.advice),
    anchors: parseGuanxiangAnchors(fields.anchors),
    santing: parseSanting(asPlainObject(fields.santing)),
    wuguan: parseFeatureNotes(fields.wuguan),
    wuguanSummary: trimmedText(fields.wuguanSummary),
    moles: trimmedText(fields.moles),
    mainLines: parseMainLines(fields.mainLines),
    palmMounts: parsePalmMounts(fields.palmMounts),
    anchorPalmRole: isOneOf(['left_palm', 'right_palm'] as const, anchorPalmRole)
      ? anchorPalmRole
      : undefined,
  }
  return report.variant === 'palm' ? inPalmOrder(report) : report
}

/**
 * Sorts copies, so the lists passed in stay as they were. Anchors named 月亮丘, nothing and 太阳丘 rank
 * 4, 5 and 3, and come out as 太阳丘, 月亮丘, unnamed; equal ranks keep their order.
 */
const inPalmOrder = (report: GuanxiangStructuredReport) => ({
  ...report,
  anchors: report.anchors.toSorted((a, b) => palmMountOrder(a.part) - palmMountOrder(b.part)),
  palmMounts: report.palmMounts.toSorted((a, b) => palmMountOrder(a.mount) - palmMountOrder(b.mount)),
})

function parseSubject(subject: PlainObject | null): GuanxiangStructuredReport['subject'] {
  // A missing subject still gives an object, with an empty label and neither sex nor age.
  const { sex, age } = subject ?? {}
  return {
    label: trimmedText(subject?.label) ?? '',
    sex: sex === '男' || sex === '女' ? sex : undefined,
    age: isFiniteNumber(age) ? age : undefined,
  }
}

function parseGuanxiangDimension(fields: PlainObject): GuanxiangDimension | null {
  const [name, conclusion] = [trimmedText(fields.name), trimmedText(fields.conclusion)]
  // The strength has to be one of the known levels for the dimension to be kept, though the result
  // does not carry it.
  const isRated = isOneOf(GUANXIANG_STRENGTH_LEVELS, fields.strength)
  if (!isOneOf(GUANXIANG_DIMENSION_KEYS, fields.key) || !name || !conclusion || !isRated) return null
  return {
    key: fields.key,
    name,
    conclusion,
    featureWords: trimmedTextList(fields.featureWords),
    stages: readEntries(fields.stages, ({ phase, stageLabel, desc, current }) => {
      // A stage needs its phase, label and text. The current flag is strict: a value such as
      // 'true' or 1 counts as false.
      const [label, text] = [trimmedText(stageLabel), trimmedText(desc)]
      if (!isOneOf(LIFE_PHASES, phase) || !label || !text) return null
      return { phase, stageLabel: label, desc: text, current: current === true }
    }),
  }
}

function parseSanting(fields: PlainObject | null): Santing | undefined {
  const readout = trimmedText(fields?.readout)
  const segments = readEntries(fields?.segments, ({ part, stageLabel, weight }) => {
    const label = trimmedText(stageLabel)
    const isSegment = isOneOf(FACE_COURTS, part) && label && isFiniteNumber(weight) && weight >= 0
    return isSegment ? { part, stageLabel: label, weight } : null
  })
  // Without a readout or a usable segment the whole block is dropped, even if a legend or tags
  // were sent.
  if (!readout || segments.length === 0) return undefined
  const legend = readEntries(fields?.legend, entry => {
    const [title, note] = [trimmedText(entry.title), trimmedText(entry.note)]
    return title && note ? { title, note } : null
  })
  // Weights are passed on as sent, zero included, and are not scaled to a common sum.
  return { readout, segments, legend, plainTags: trimmedTextList(fields?.plainTags) }
}

/** Bad points are left out, and anchors that have no other. */
const parseGuanxiangAnchors = (value: unknown) =>
  readEntries(value, (fields): PhotoAnchor | null => {
    const points = readEntries(fields.points, point => (isPhotoPoint(point) ? point : null))
    if (points.length === 0) return null
    const part = trimmedText(fields.part)
    // Detail and reading belong to a part. An anchor without one keeps its points alone, so it can
    // be marked but gets no label.
    if (!part) return { points }
    return { points, part, detail: trimmedText(fields.detail), reading: trimmedText(fields.reading) }
  })

const parseMainLines = (value: unknown) =>
  readEntries(value, fields => {
    const [note, reading] = [trimmedText(fields.note), trimmedText(fields.reading)]
    // Either text is enough. With a reading alone the note becomes an empty string; with a note
    // alone the reading stays undefined.
    if (!isOneOf(MAIN_PALM_LINES, fields.line) || !(note || reading)) return null
    return { line: fields.line, note: note ?? '', reading }
  })

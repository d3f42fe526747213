/*
 * Turns untyped report fields into typed lists. Each parser gives `readEntries` a function that
 * returns null for an entry it can't use, so a bad entry is dropped and its neighbours stay.
 */
import { recordsOf, textsOf, trimmedText } from '@/shared/looseFields.ts'
import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import { isOneOf, type PlainObject } from '@/shared/values.ts'
import type { PhotoPoint } from './GuanxiangReportData.ts'
import { FACE_FEATURES, MOUNT_ELEVATIONS } from './guanxiangVocabulary.ts'

export const trimmedTextList = (value: unknown): string[] => trimmedTexts(textsOf(value))

/** The entries of a list that `read` accepts, in their order. */
export const readEntries = <T>(value: unknown, read: (entry: PlainObject) => T | null): T[] =>
  recordsOf(value)
    .map(read)
    .filter(entry => entry !== null)

/**
 * `Number.isFinite` converts nothing, so a coordinate of `'0.5'` is refused just like NaN.
 */
export const isPhotoPoint = (value: object): value is PhotoPoint =>
  'x' in value && 'y' in value && Number.isFinite(value.x) && Number.isFinite(value.y)

/**
 * Both halves are needed: a verdict with a blank body is dropped.
 */
export const parseVerdictItems = (value: unknown) =>
  readEntries(value, entry => {
    const [verdict, body] = [trimmedText(entry.verdict), trimmedText(entry.body)]
    return verdict && body ? { verdict, body } : null
  })

export const parseAdviceItems = (value: unknown) =>
  readEntries(value, entry => {
    const [lead, text] = [trimmedText(entry.lead), trimmedText(entry.text)]
    return lead && text ? { lead, text } : null
  })

/**
 * The note is trimmed but the part is compared as it stands, so `' 鼻'` with a leading space is
 * dropped.
 */
export const parseFeatureNotes = (value: unknown) =>
  readEntries(value, ({ part, note }) => {
    const text = trimmedText(note)
    return isOneOf(FACE_FEATURES, part) && text ? { part, note: text } : null
  })

/**
 * Any name that isn't blank will do for the mount; only the elevation has to come from the fixed
 * list.
 */
export const parsePalmMounts = (value: unknown) =>
  readEntries(value, ({ mount, elevation }) => {
    const name = trimmedText(mount)
    return name && isOneOf(MOUNT_ELEVATIONS, elevation) ? { mount: name, elevation } : null
  })

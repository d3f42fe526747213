/*
 * Turns a stored subject into the labelled texts of a birth card, in a fixed order: name,
 * calendar, date, time, gender. Dates and gender are formatted by shared helpers, the time by a
 * function of its own. Gaps in the birth are shown as text, so their rows don't disappear.
 */
import { isBirthHourUnknown } from '@/shared/birth/BirthValue.ts'
import { formatBirthDate, genderGlyph, HOUR_UNKNOWN_TEXT } from '@/shared/birth/birthText.ts'
import type { Subject } from '@/shared/Subject.ts'
import { pad2 } from '@/shared/values.ts'

/** A labelled row of a birth card. */
export interface SubjectBirthRow {
  k: string
  v: string
}

/**
 * No subject gives no rows. The name row appears only if the caller passes a name that isn't
 * blank; the label of the subject itself is never used.
 */
export function subjectBirthRows(subject: Subject | null | undefined, name?: string): SubjectBirthRow[] {
  if (!subject) return []
  // Any calendar other than 'lunar', a missing one included, is labelled as solar.
  const { birthYear, birthMonth, birthDay, calendar } = subject
  const label = name?.trim()
  return [
    ...(label ? [{ k: '称呼', v: label }] : []),
    { k: '历法', v: calendar === 'lunar' ? '农历' : '阳历' },
    { k: '生辰', v: formatBirthDate(birthYear, birthMonth, birthDay, calendar) },
    { k: '时刻', v: timeOf(subject) },
    { k: '性别', v: genderGlyph(subject) },
  ]
}

function timeOf({ birthHour, birthMinute, birthHourUnknown }: Subject): string {
  // Must come first, as the hour can be missing or marked unknown. A known hour without a minute
  // counts as the full hour: 6 and null give '06 : 00'.
  if (isBirthHourUnknown(birthHour, birthHourUnknown)) return HOUR_UNKNOWN_TEXT
  return `${pad2(birthHour)} : ${pad2(birthMinute ?? 0)}`
}

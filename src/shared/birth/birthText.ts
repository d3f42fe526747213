import { lunarMonthName } from '../lunar/lunarNames.ts'
import type { Calendar, Gender } from '../Subject.ts'
import { pad2 } from '../values.ts'
import { type BirthValue, hasBirth, isBirthHourUnknown } from './BirthValue.ts'

export const HOUR_UNKNOWN_TEXT = '时辰待补'
export const NO_BIRTH_TEXT = '未填写'

/** A birth as it is stored with a person. */
export interface BirthRecord extends BirthValue {
  calendar: Calendar
  birthHourUnknown?: boolean
}

/** 1990年5月12日; a lunar leap month has its name: 1990年闰五月12日. */
export function formatBirthDate(year: number, month: number, day: number, calendar: Calendar): string {
  if (!hasBirth({ birthYear: year })) return NO_BIRTH_TEXT
  const monthText = isLeapMonth(month, calendar) ? lunarMonthName(month) : `${month}月`
  return `${year}年${monthText}${day}日`
}

/** 阳历 1990年5月12日 08:30 */
export function formatBirthLine(birth: BirthRecord | null | undefined): string {
  if (!birth) return ''
  if (!hasBirth(birth)) return NO_BIRTH_TEXT
  const date = formatBirthDate(birth.birthYear, birth.birthMonth, birth.birthDay, birth.calendar)
  return `${calendarWord(birth)} ${date} ${birthTime(birth)}`
}

/** The short form for rows and cards: 阳历 1990.3.7 08:05; a lunar leap month reads 闰4. */
export function formatBirthSummary(birth: BirthRecord | null | undefined): string {
  if (!birth) return ''
  if (!hasBirth(birth)) return NO_BIRTH_TEXT
  const { birthYear, birthMonth, birthDay, calendar } = birth
  const month = isLeapMonth(birthMonth, calendar) ? `闰${-birthMonth}` : birthMonth
  return `${calendarWord(birth)} ${birthYear}.${month}.${birthDay} ${birthTime(birth)}`
}

export function birthAndGenderLine(subject: BirthRecord & { gender: Gender }): string {
  return `${formatBirthLine(subject)} · ${genderGlyph(subject)}`
}

export function genderGlyph({ gender }: { gender: Gender }): '女' | '男' {
  return gender === 'female' ? '女' : '男'
}

/** What scholars call a chart after the sex it was cast for. */
export const GENDER_CHART_NAMES: Readonly<Record<Gender, string>> = { male: '乾造(男)', female: '坤造(女)' }

function isLeapMonth(month: number, calendar: Calendar): boolean {
  return calendar === 'lunar' && month < 0
}

function calendarWord({ calendar }: BirthRecord): string {
  return calendar === 'lunar' ? '阴历' : '阳历'
}

function birthTime({ birthHour, birthMinute, birthHourUnknown }: BirthRecord): string {
  if (isBirthHourUnknown(birthHour, birthHourUnknown)) return HOUR_UNKNOWN_TEXT
  return birthTimeText(birthHour, birthMinute)
}

/** 08:30, or 08时 where nobody knows the minute. */
export function birthTimeText(hour?: number | null, minute?: number | null): string {
  if (typeof hour !== 'number') return ''
  return typeof minute === 'number' ? `${pad2(hour)}:${pad2(minute)}` : `${pad2(hour)}时`
}

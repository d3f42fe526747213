import type { Subject } from '@/shared/Subject.ts'

const isAge = (age: number) => age >= 1 && age <= 120

export const isValidActualAge = (text: string) => /^[0-9]{1,3}$/.test(text) && isAge(Number(text))

/** How old somebody is on this day, as the text of the field; empty where the birth doesn't tell. */
export function prefilledAge(subject: Subject | null | undefined, today: Date): string {
  if (subject?.calendar !== 'solar') return ''
  const { birthYear, birthMonth, birthDay } = subject
  const month = today.getMonth() + 1
  const isBeforeBirthday = month < birthMonth || (month === birthMonth && today.getDate() < birthDay)
  const age = today.getFullYear() - birthYear - (isBeforeBirthday ? 1 : 0)
  return isAge(age) ? String(age) : ''
}

import { monthDayLabel, parseTime } from '@/shared/dateTexts.ts'

/** The day where the user is; empty when the server didn't name one. */
export function formatDeletionDate(executeAt: string): string {
  const time = parseTime(executeAt)
  return time ? monthDayLabel(time) : ''
}

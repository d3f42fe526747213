/*
 * Labels a moment by the number of local calendar days between it and now. Up to six days back it
 * gets a spoken time of day, with 昨天 or the weekday before it when needed; older moments go to
 * `dayTimeLabel`.
 */
import { clock } from '../clock.ts'
import { dayTimeLabel } from '../dateTexts.ts'
import { pad2 } from '../values.ts'

const DAY_MS = 86_400_000

/** When something was said, as people say it: 昨天 下午 1:05. */
export function formatChatTime(timeMs: number, nowMs = clock.now()): string {
  const time = new Date(timeMs)
  // Rounds because a clock change makes a day 23 or 25 hours long.
  const daysAgo = Math.round((startOfLocalDay(nowMs) - startOfLocalDay(timeMs)) / DAY_MS)
  // Future moments land here too.
  if (daysAgo <= 0) return timeOfDay(time)
  if (daysAgo === 1) return `昨天 ${timeOfDay(time)}`
  // Seven days back would repeat today's weekday.
  if (daysAgo <= 6) return `星期${'日一二三四五六'.charAt(time.getDay())} ${timeOfDay(time)}`
  return dayTimeLabel(time, new Date(nowMs))
}

export function startOfLocalDay(timeMs: number): number {
  return new Date(timeMs).setHours(0, 0, 0, 0)
}

function timeOfDay(time: Date): string {
  const hour = time.getHours()
  // 0 and 12 stay as they are; 13 becomes 1.
  return `${partOfDay(hour)} ${hour > 12 ? hour - 12 : hour}:${pad2(time.getMinutes())}`
}

function partOfDay(hour: number): string {
  if (hour < 5) return '凌晨'
  if (hour < 8) return '早上'
  if (hour < 11) return '上午'
  if (hour < 13) return '中午'
  return hour < 18 ? '下午' : '晚上'
}

import { formatBirthSummary } from '@/shared/birth/birthText.ts'
import { clock } from '@/shared/clock.ts'
import { asPlainObject } from '@/shared/values.ts'
import { goodDays, LIFE_EVENTS } from '../almanac/goodDays.ts'
import { textOf } from '../core/readBody.ts'
import { localDay } from '../core/sampleTime.ts'
import { makeDaysReport } from '../reports/makeReport.ts'
import { ask, type RitualPlan } from './Ritual.ts'

const DAY_MS = 86_400_000
const WINDOWS = [14, 30, 60]
const tomorrow = () => localDay(clock.now() + DAY_MS)
const two = (value: unknown) => String(value).padStart(2, '0')

export const daysRitual: RitualPlan = {
  next({ account, ritual }) {
    const { answered, collected } = ritual
    const events = LIFE_EVENTS.map(({ key, gran }) => ({ key, label: key, gran }))
    if (!answered.has('pick_event')) return ask('pick_event', { events }, 'zeshi_pick_event')
    if (!answered.has('pick_window')) {
      const event = textOf(collected.pick_event?.event)
      const maxDate = localDay(clock.now() + 365 * DAY_MS)
      return ask('pick_window', { event, minDate: tomorrow(), maxDate, windowDays: 30 }, 'zeshi_pick_window')
    }
    if (answered.has('confirm_birth')) return null
    const { self } = account
    return ask(
      'confirm_birth',
      { hasBirth: self !== null, birthSummary: formatBirthSummary(self) },
      'zeshi_confirm_birth',
    )
  },

  finish({ account, ritual }) {
    const { collected, conversationId } = ritual
    const days = Number(collected.pick_window?.windowDays)
    const wished = asPlainObject(collected.pick_window?.candidate)
    const request = {
      event: textOf(collected.pick_event?.event),
      from: tomorrow(),
      days: WINDOWS.includes(days) ? days : 30,
      subject: collected.confirm_birth?.useBirth === true ? account.self : null,
      ...(wished && { candidate: `${wished.y}-${two(wished.m)}-${two(wished.d)}` }),
    }
    collected.compute_cast = { rz: goodDays(request) }
    const subjectId = account.self?.id ?? null
    return { reportType: 'zeshi', make: () => makeDaysReport(request, { conversationId, subjectId }) }
  },
}

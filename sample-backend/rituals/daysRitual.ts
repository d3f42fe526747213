/*
 * Asks for an event, a window of days and whether to use the user's birth, then orders a report on
 * good days. The opening words may already hold the event and the window, and these only prefill
 * the steps. In finish the answers become one request, which feeds both the collected result and
 * the report.
 */
import { formatBirthSummary } from '@/shared/birth/birthText.ts'
import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import { type GoodDaysRequest, goodDays, LIFE_EVENTS } from '../almanac/goodDays.ts'
import { dayAhead } from '../core/sampleTime.ts'
import { makeDaysReport } from '../reports/makeReport.ts'
import { ask, type RitualPlan } from './Ritual.ts'

const WINDOWS = [14, 30, 60]
const two = (value: unknown) => String(value).padStart(2, '0')

/** Who comes back from an earlier report has named the event, and how far ahead to look. */
function wishIn(text: string) {
  // 我想为搬家挑个好日子，时间窗看60天 gives the event 搬家 and 60 days. Without the second part days is absent, and
  // text that does not match gives an undefined event.
  const [, event, days] = text.match(/^我想为(.+?)挑个好日子(?:，时间窗看(\d+)天)?/) ?? []
  return { event, ...(days && { days: Number(days) }) }
}

/**
 * Year 2025, month 3, day 7 becomes 2025-03-07. An hour that is no string, or a half other than am
 * or pm, is dropped.
 */
const wishedTime = ({ y, m, d, hourZhi, half }: PlainObject): GoodDaysRequest['wish'] => ({
  date: `${y}-${two(m)}-${two(d)}`,
  ...(typeof hourZhi === 'string' && { hourZhi }),
  ...((half === 'am' || half === 'pm') && { half }),
})

export const daysRitual: RitualPlan = {
  next({ account, ritual }) {
    const { answered, collected } = ritual
    const events = LIFE_EVENTS.map(({ key, gran }) => ({ key, label: key, gran }))
    const wish = wishIn(ritual.text)
    if (!answered.has('pick_event')) {
      return ask(
        'pick_event',
        { events, ...(wish.event && { prefill: { event: wish.event } }) },
        'zeshi_pick_event',
      )
    }
    if (!answered.has('pick_window')) {
      const event = textOf(collected.pick_event?.event)
      // Days can be picked from tomorrow up to 365 days ahead; the window length is 30 unless the
      // opening words named one.
      const window = { minDate: dayAhead(1), maxDate: dayAhead(365), windowDays: wish.days ?? 30 }
      return ask('pick_window', { event, ...window }, 'zeshi_pick_window')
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
    // Only 14, 30 and 60 are accepted as lengths: 45, or a missing answer that turned into NaN,
    // becomes 30. The birth counts only after an explicit yes.
    const request = {
      event: textOf(collected.pick_event?.event),
      from: dayAhead(1),
      days: WINDOWS.includes(days) ? days : 30,
      subject: collected.confirm_birth?.useBirth === true ? account.self : null,
      ...(wished && { wish: wishedTime(wished) }),
    }
    collected.compute_cast = { rz: goodDays(request) }
    // The report is filed under the user even when the birth was not used for the calculation.
    const subjectId = account.self?.id ?? null
    return { reportType: 'zeshi', make: () => makeDaysReport(request, { conversationId, subjectId }) }
  },
}

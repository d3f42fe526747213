import { formatBirthSummary } from '@/shared/birth/birthText.ts'
import type { Subject } from '@/shared/Subject.ts'
import { ageOn, birthMoment } from '../almanac/fourPillars.ts'
import { nameReading } from '../almanac/nameReading.ts'
import { textOf } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { localDay } from '../core/sampleTime.ts'
import { makeNameReport } from '../reports/makeReport.ts'
import {
  ask,
  candidatesOf,
  existingReports,
  personOf,
  type RitualContext,
  type RitualPlan,
  reusedOrder,
} from './Ritual.ts'

const chosenPerson = (context: RitualContext) =>
  personOf(context, 'collect_name') ?? personOf(context, 'pick_subject')

const birthPrefill = ({
  birthYear: y,
  birthMonth: m,
  birthDay: d,
  birthHour: h,
  birthMinute: mi,
  calendar: cal,
}: Subject) => ({
  y,
  m,
  d,
  h,
  ...(mi !== null && { mi }),
  cal,
})

export const nameRitual: RitualPlan = {
  next(context) {
    const { account, ritual } = context
    const { answered, collected } = ritual
    if (!answered.has('pick_subject')) {
      const candidates = candidatesOf(account).map(one => ({ ...one, hasName: true }))
      return ask('pick_subject', { candidates }, 'ceming_pick_subject')
    }
    if (collected.confirm_name?.edited === true) {
      answered.delete('confirm_name')
      answered.delete('collect_name')
      delete collected.confirm_name
    }
    const person = chosenPerson(context)
    const needsName = !person || collected.pick_subject?.hasNameBirth === false || collected.collect_name
    if (needsName && !answered.has('collect_name')) {
      return ask(
        'collect_name',
        {
          subjectId: person?.id ?? '',
          namePrefill: person?.label ?? '',
          ...(person && { birthPrefill: birthPrefill(person), genderPrefill: person.gender }),
        },
        'ceming_collect_name',
      )
    }
    if (!person || answered.has('confirm_name')) return null
    return ask(
      'confirm_name',
      {
        subjectId: person.id,
        subjectLabel: person.label,
        namePrefill: textOf(collected.collect_name?.name) || person.label,
        birthSummary: formatBirthSummary(person),
        existingDeliverables: existingReports(context, person.id),
      },
      'ceming_confirm_name',
    )
  },

  finish(context) {
    const reused = reusedOrder(context, 'confirm_name')
    if (reused) return reused
    const { collected, conversationId } = context.ritual
    const person = chosenPerson(context)
    if (!person) throw refusal(400, 'RITUAL_SUBJECT_MISSING', '还没有选好人')
    const name = textOf(collected.confirm_name?.name) || textOf(collected.collect_name?.name) || person.label
    const soul = nameReading(name, person.gender, ageOn(localDay(), birthMoment(person)))
    collected.compute_cast = { soul }
    return {
      reportType: 'ceming',
      make: () => makeNameReport(soul, { conversationId, subjectId: person.id, subjectLabel: name }),
    }
  },
}

/*
 * Leads from a person to a confirmed name and orders a name report. The name can come from the
 * confirming step, the naming step or the person's label, in that order of preference. As in the
 * birth ritual, next derives the step from the answered set and the collected answers, and an edit
 * clears entries to go back. The reading is computed once in finish, so the cast card and the
 * report rest on the same result.
 */
import { formatBirthSummary } from '@/shared/birth/birthText.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { Subject } from '@/shared/Subject.ts'
import { ageOn, birthMoment } from '../almanac/fourPillars.ts'
import { nameReading } from '../almanac/nameReading.ts'
import { refusal } from '../core/refusal.ts'
import { localDay } from '../core/sampleTime.ts'
import { nameSummary } from '../readings/nameReport.ts'
import { nameCast, newCastId } from '../reports/castResults.ts'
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

/**
 * Hour and minute are left out together when the hour is unknown. The minute is compared with
 * null, so 0 is kept.
 */
const birthPrefill = ({
  birthYear: y,
  birthMonth: m,
  birthDay: d,
  birthHour: h,
  birthMinute: mi,
  birthHourUnknown,
  calendar: cal,
}: Subject) => ({
  y,
  m,
  d,
  ...(!birthHourUnknown && { h, ...(mi !== null && { mi }) }),
  cal,
})

/** As it was written down last; a parent's label is no name. */
function nameOf(context: RitualContext) {
  const person = chosenPerson(context)
  const label = person?.relation === 'parent' ? '' : (person?.label ?? '')
  // A name typed earlier wins, and an empty one falls back to the label. For a parent listed as 妈妈
  // with nothing typed, the result is an empty string.
  return textOf(context.ritual.collected.collect_name?.name) || label
}

function collectName(context: RitualContext) {
  const person = chosenPerson(context)
  return ask(
    'collect_name',
    {
      subjectId: person?.id ?? '',
      namePrefill: nameOf(context),
      ...(person && { birthPrefill: birthPrefill(person), genderPrefill: person.gender }),
    },
    'ceming_collect_name',
  )
}

export const nameRitual: RitualPlan = {
  next(context) {
    const { account, ritual } = context
    const { answered, collected } = ritual
    if (!answered.has('pick_subject')) {
      return ask('pick_subject', { candidates: candidatesOf(account) }, 'ceming_pick_subject')
    }
    if (collected.confirm_name?.edited === true) {
      answered.delete('confirm_name')
      answered.delete('collect_name')
      // Drops the edited flag so that the next call does not return here. The collect_name answer
      // stays, which lets nameOf offer the last typed name for correction.
      delete collected.confirm_name
      return collectName(context)
    }
    const person = chosenPerson(context)
    // A known person still goes through the naming step when the pick reported that name or birth
    // is missing.
    const needsName = !person || collected.pick_subject?.hasNameBirth === false
    if (needsName && !answered.has('collect_name')) return collectName(context)
    // Ends the questions without a person too, once collect_name is answered; finish then refuses
    // the ritual.
    if (!person || answered.has('confirm_name')) return null
    return ask(
      'confirm_name',
      {
        subjectId: person.id,
        subjectLabel: person.label,
        namePrefill: nameOf(context),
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
    // The confirmed name has priority over what was typed or stored, and it also becomes the label
    // of the report.
    const name = textOf(collected.confirm_name?.name) || nameOf(context)
    const soul = nameReading(name, person.gender, ageOn(localDay(), birthMoment(person)))
    collected.compute_cast = { soul }
    // The same id goes into the cast and the frame, so the finished report points to the card that
    // came before it.
    const castArtifactId = newCastId()
    const frame = { conversationId, castArtifactId, subjectId: person.id, subjectLabel: name }
    return {
      reportType: 'ceming',
      cast: nameCast(nameSummary(soul), castArtifactId),
      make: () => makeNameReport(soul, frame),
    }
  },
}

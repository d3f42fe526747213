/*
 * Leads the user from choosing a person, through entering a birth where needed, to confirming it,
 * and then orders a birth-chart report. The next method works out the step afresh on each call
 * from the answered set and the collected answers, and going back means removing entries from
 * both. The finish method either hands over the earlier report the user chose or computes a chart
 * for the person.
 */
import { formatBirthSummary } from '@/shared/birth/birthText.ts'
import { baziChart } from '../almanac/baziChart.ts'
import { refusal } from '../core/refusal.ts'
import { chartCast } from '../reports/castResults.ts'
import { makeBirthReport } from '../reports/makeReport.ts'
import { collectBirth } from './birthSteps.ts'
import {
  ask,
  candidatesOf,
  existingReports,
  personOf,
  type RitualContext,
  type RitualPlan,
  reusedOrder,
} from './Ritual.ts'

/**
 * A person named by the birth step wins over the one first picked, since that answer is the later
 * of the two.
 */
const chosenPerson = (context: RitualContext) =>
  personOf(context, 'collect_birth') ?? personOf(context, 'pick_subject')

export const birthRitual: RitualPlan = {
  next(context) {
    const { account, ritual } = context
    const { answered, collected } = ritual
    const { edited, switchSubject } = collected.confirm_birth ?? {}
    if (switchSubject === true) {
      for (const step of ['pick_subject', 'collect_birth', 'confirm_birth']) answered.delete(step)
      delete collected.confirm_birth
      // Without this, chosenPerson would go on finding the former person, because it looks at this
      // answer before the new pick.
      delete collected.collect_birth
    }
    if (edited === true) {
      answered.delete('confirm_birth')
      answered.delete('collect_birth')
      // The edited flag lives in this answer; left in place, it would send every later call back
      // to the birth step.
      delete collected.confirm_birth
      return collectBirth(context)
    }
    if (!answered.has('pick_subject')) return ask('pick_subject', { candidates: candidatesOf(account) })
    const person = chosenPerson(context)
    // Tests for a known person, not for an answered step, so the birth is asked for again as long
    // as no answer names one.
    if (!person) return collectBirth(context)
    if (answered.has('confirm_birth')) return null
    return ask('confirm_birth', {
      subjectId: person.id,
      subjectLabel: person.label,
      birthSummary: formatBirthSummary(person),
      canSwitchSubject: true,
      existingDeliverables: existingReports(context, person.id),
    })
  },

  finish(context) {
    const reused = reusedOrder(context, 'confirm_birth')
    if (reused) return reused
    const person = chosenPerson(context)
    if (!person) throw refusal(400, 'RITUAL_SUBJECT_MISSING', '还没有选好人')
    const chart = baziChart(person)
    // Becomes part of the ritual's snapshot, which carries all collected answers.
    context.ritual.collected.compute_chart = { chart }
    return {
      reportType: 'bazi',
      cast: chartCast(chart),
      make: () => makeBirthReport(person, { conversationId: context.ritual.conversationId }),
    }
  },
}

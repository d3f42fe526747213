/*
 * Leads a ritual for two people through setup, the first pick, the second pick and a confirmation.
 * `next` works out the step afresh from `answered` and `collected`, so it keeps no position of its
 * own, and null means that nothing is left to ask. `finish` reads the same two picks, stores their
 * cast on the ritual and returns an order whose `make` builds the report when it is called.
 */
import { formatBirthSummary, HOUR_UNKNOWN_TEXT } from '@/shared/birth/birthText.ts'
import { HEPAN_RELATIONS, HEPAN_STAGES } from '@/shared/hepanRelations.ts'
import type { Subject } from '@/shared/Subject.ts'
import { isOneOf } from '@/shared/values.ts'
import { refusal } from '../core/refusal.ts'
import { type PairingAsk, pairingCast } from '../readings/pairingReport.ts'
import { makePairingReport } from '../reports/makeReport.ts'
import { ask, candidatesOf, personOf, type RitualContext, type RitualPlan } from './Ritual.ts'

const side = (person: Subject) => ({
  subjectId: person.id,
  subjectLabel: person.label,
  // That nobody knows the hour is told by the flag.
  birthSummary: formatBirthSummary(person).replace(` ${HOUR_UNKNOWN_TEXT}`, ''),
  hourKnown: !person.birthHourUnknown,
})

function setupOf({ ritual }: RitualContext) {
  const { relation, stage } = ritual.collected.setup ?? {}
  return {
    relation: isOneOf(HEPAN_RELATIONS, relation) ? relation : 'romance',
    stage: isOneOf(HEPAN_STAGES, stage) ? stage : 'before',
  }
}

export const pairingRitual: RitualPlan = {
  next(context) {
    const { account, ritual } = context
    const { answered, collected } = ritual
    // An edit takes back the confirmation and the second pick, while setup and the first pick
    // stay, so `pick_b` is asked again. If `collected.confirm` were left in place, the next call
    // would see the edit once more and throw away the new second pick too.
    if (collected.confirm?.edited === true) {
      answered.delete('confirm')
      answered.delete('pick_b')
      delete collected.confirm
    }
    if (!answered.has('setup')) return ask('setup', {}, 'hepan_setup')
    const { relation, stage } = setupOf(context)
    const candidates = candidatesOf(account)
    if (!answered.has('pick_a')) return ask('pick_a', { relation, candidates }, 'hepan_pick_a')
    const first = personOf(context, 'pick_a')
    const others = candidates.filter(one => one.id !== first?.id)
    if (!answered.has('pick_b')) return ask('pick_b', { relation, candidates: others }, 'hepan_pick_b')
    const second = personOf(context, 'pick_b')
    // A pick that leads to no person also ends the questions; `finish` then refuses with
    // RITUAL_SUBJECT_MISSING.
    if (answered.has('confirm') || !first || !second) return null
    return ask('confirm', { relation, stage, a: side(first), b: side(second) }, 'hepan_confirm')
  },

  finish(context) {
    const [first, second] = [personOf(context, 'pick_a'), personOf(context, 'pick_b')]
    if (!first || !second) throw refusal(400, 'RITUAL_SUBJECT_MISSING', '还没有选好两个人')
    const asked: PairingAsk = { ...setupOf(context), first, second }
    context.ritual.collected.compute = { hepan: pairingCast(asked) }
    return {
      reportType: 'hepan',
      make: () => makePairingReport(asked, { conversationId: context.ritual.conversationId }),
    }
  },
}

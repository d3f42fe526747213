import { genderGlyph } from '@/shared/birth/birthText.ts'
import { ageOn, birthMoment } from '../almanac/fourPillars.ts'
import { localDay } from '../core/sampleTime.ts'
import { makeFaceReport } from '../reports/makeReport.ts'
import { ask, peopleOf, type RitualContext, type RitualPlan } from './Ritual.ts'

const STEPS = ['home', 'pick_subject', 'consent', 'capture', 'quality']

const branchOf = ({ ritual }: RitualContext) => (ritual.collected.home?.branch === 'palm' ? 'palm' : 'face')

export const faceRitual: RitualPlan = {
  next(context) {
    const steps = branchOf(context) === 'palm' ? [...STEPS, 'role'] : STEPS
    const step = steps.find(one => !context.ritual.answered.has(one))
    return step ? ask(step, {}) : null
  },

  finish(context) {
    const { account, ritual } = context
    const pickedId = ritual.collected.pick_subject?.subjectId
    const person = peopleOf(account).find(one => one.id === pickedId) ?? account.self
    return {
      reportType: 'guanxiang',
      make: () =>
        makeFaceReport(
          {
            branch: branchOf(context),
            form: 'structured',
            person: {
              label: person?.label ?? '我',
              sex: person ? genderGlyph(person) : '男',
              age: person ? ageOn(localDay(), birthMoment(person)) : 30,
            },
          },
          { conversationId: ritual.conversationId, subjectId: person?.id ?? null },
        ),
    }
  },
}

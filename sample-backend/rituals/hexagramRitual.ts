/*
 * Collects a person, a question, the shaken lines and two numbers, and turns them into a hexagram
 * card and a report order. The steps depend on each other in this order: the shake step shows the
 * question that was captured before it. The cast is computed in finish, and the report is made
 * later from the same values.
 */
import { textOf } from '@/shared/looseFields.ts'
import type { LineValue } from '../almanac/hexagram.ts'
import { castRecord } from '../readings/hexagramReading.ts'
import { hexagramCast, newCastId } from '../reports/castResults.ts'
import { hexagramArtifact, makeHexagramReport } from '../reports/makeReport.ts'
import { collectBirth } from './birthSteps.ts'
import { ask, candidatesOf, personOf, type RitualPlan } from './Ritual.ts'

/**
 * A missing or non-numeric answer counts as 1, so a cast can be made in any case.
 */
const dieOf = (value: unknown) => (typeof value === 'number' ? value : 1)

/** What was asked together with the hexagram. */
const questionIn = (text: string) => text.match(/^我想起一卦。(.+)$/s)?.[1]

export const hexagramRitual: RitualPlan = {
  next(context) {
    const { account, ritual } = context
    const { answered, collected } = ritual
    if (!answered.has('pick_subject')) return ask('pick_subject', { candidates: candidatesOf(account) })
    // Asked once at most: after an answer the ritual goes on even if no person was found, and the
    // report is then filed under nobody.
    if (!personOf(context, 'pick_subject') && !answered.has('collect_birth')) return collectBirth(context)
    if (!answered.has('capture_question')) {
      // Prefills the question from the opening words, which may run over several lines. With no
      // match the payload is empty.
      const prefill = questionIn(ritual.text)
      return ask('capture_question', prefill ? { prefill } : {})
    }
    const questionSummary = textOf(collected.capture_question?.question)
    if (!answered.has('shake')) return ask('shake', { questionSummary })
    if (!answered.has('report_shi')) return ask('report_shi', {})
    return answered.has('report_dong') ? null : ask('report_dong', {})
  },

  finish(context) {
    const { collected, conversationId } = context.ritual
    const person = personOf(context, 'collect_birth') ?? personOf(context, 'pick_subject')
    // Only a 1 stays 1; any other value becomes 0, so the cast holds nothing but valid line
    // values.
    const lines = (collected.shake?.lines as number[] | undefined)?.map(
      line => (line === 1 ? 1 : 0) as LineValue,
    )
    // Without shaken lines a fixed alternating pattern stands in for them.
    const cast = {
      question: textOf(collected.capture_question?.question),
      lines: lines ?? [1, 0, 1, 0, 1, 0],
      shiNum: dieOf(collected.report_shi?.shiNum),
      dongNum: dieOf(collected.report_dong?.dongNum),
    }
    // Drawn once and given to both the card and the report, since the chat links the two by this
    // id.
    const castArtifactId = newCastId()
    const artifact = hexagramArtifact(castRecord(cast), castArtifactId)
    collected.compute_hexagram = { artifact }
    return {
      reportType: 'liuyao',
      cast: hexagramCast(artifact),
      make: () =>
        makeHexagramReport(cast, {
          conversationId,
          castArtifactId,
          ...(person && { subjectId: person.id, subjectLabel: person.label }),
        }),
    }
  },
}

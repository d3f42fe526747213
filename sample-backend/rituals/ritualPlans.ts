/*
 * Stores the answers to a ritual's steps, asks the plan of its report type for the next step, and
 * starts the report run when the plan has none left. `answerStep` hands over to `moveOn`, which
 * either shows a step or goes on to `complete`, at once or after a compute step if the
 * `ritualComputes` switch is on.
 */
import { clock } from '@/shared/clock.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import type { Account } from '../core/Account.ts'
import type { Body } from '../core/readBody.ts'
import { type ReportOrder, writeReport } from '../runs/reportRun.ts'
import { startRun } from '../runs/startRun.ts'
import { birthRitual } from './birthRitual.ts'
import { daysRitual } from './daysRitual.ts'
import { faceRitual } from './faceRitual.ts'
import { hexagramRitual } from './hexagramRitual.ts'
import { nameRitual } from './nameRitual.ts'
import { pairingRitual } from './pairingRitual.ts'
import type { Ritual, RitualContext, RitualPlan } from './Ritual.ts'

const PLANS: Record<ReportType, RitualPlan> = {
  bazi: birthRitual,
  liuyao: hexagramRitual,
  ceming: nameRitual,
  hepan: pairingRitual,
  zeshi: daysRitual,
  guanxiang: faceRitual,
}

const COMPUTE_MS = 8000

/** Puts the ritual on its next step; after the last one its report begins to be written. */
export function moveOn(account: Account, ritual: Ritual) {
  const context = { account, ritual }
  const plan = PLANS[ritual.reportType]
  const step = plan.next(context)
  if (step) {
    ritual.current = step
  } else if (account.switches.isOn('ritualComputes')) {
    // With 'afterCast' the plan finishes before the wait, so what it collects, such as the pair's
    // cast, is there during the compute step. Otherwise `finish` runs only when the 8 seconds are
    // over.
    const isCastFirst = account.switches.value('ritualComputes') === 'afterCast'
    const order = isCastFirst ? plan.finish(context) : null
    ritual.current = { kind: 'compute', stepId: ritual.reportType === 'guanxiang' ? 'submit' : 'compute' }
    clock.after(COMPUTE_MS, () => complete(context, order ?? plan.finish(context)))
  } else {
    complete(context, plan.finish(context))
  }
}

function complete({ account, ritual }: RitualContext, order: ReportOrder) {
  ritual.current = { kind: 'complete' }
  ritual.status = 'completed'
  const { followUpQuestion } = ritual
  const place = {
    conversationId: ritual.conversationId,
    isReportRun: true,
    pairedLandingRunId: ritual.landingRunId,
  }
  ritual.reportRunId = startRun(account, place, run =>
    writeReport(
      { account, run, text: '', mid: '', metadata: {}, isDebug: false },
      { ...order, followUpQuestion },
    ),
  ).id
}

export function answerStep(account: Account, ritual: Ritual, { stepId, result, progress }: Body) {
  const step = String(stepId)
  const given = (result ?? progress ?? {}) as Body
  // A result replaces what the step had collected, while progress is merged into it: after {a: 1},
  // progress {b: 2} gives {a: 1, b: 2}, but a result {b: 2} leaves just {b: 2}. Progress alone
  // doesn't mark the step as answered.
  ritual.collected[step] = result ? given : { ...ritual.collected[step], ...given }
  if (!result) return
  ritual.answered.add(step)
  moveOn(account, ritual)
}

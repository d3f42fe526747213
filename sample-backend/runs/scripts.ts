/*
 * Picks the script that plays for a message. scriptFor tries the quota switch, then a script
 * chosen by name, then a ritual asked for by launch mode or by wording, and falls back to
 * mainAnswer. The first hit wins, so a set quota blocks even a message such as #main.
 */
import { findReportType } from '@/shared/reports/reportTypes.ts'
import { baziChart } from '../almanac/baziChart.ts'
import { chartCast } from '../reports/castResults.ts'
import { makeBirthReport } from '../reports/makeReport.ts'
import { interruptedAnswer, mainAnswer, singleAnswer, wronglyConfirmedAnswer } from './answers.ts'
import { launchRitual } from './launchRitual.ts'
import { askChoice, askHexagramQuestion, askInput, photoPage, unclearPerson } from './questions.ts'
import { writeReport } from './reportRun.ts'
import { ritualWish } from './ritualWish.ts'
import type { Script, Turn } from './Turn.ts'
import { crisis, failure, quotaExceeded, refuse, rejection, withhold } from './troubles.ts'

/** A birth-chart report asked for in words, without a ritual. */
const report: Script = turn => {
  const { self } = turn.account
  // Without the user's own person there is no birth to chart, so the run ends in the general
  // error.
  if (!self) return failure(turn)
  const { conversationId } = turn.run
  return writeReport(turn, {
    reportType: 'bazi',
    cast: chartCast(baziChart(self)),
    // Called by writeReport only after its pause, and not at all when the switch reportFails is
    // on.
    make: () => makeBirthReport(self, { conversationId }),
  })
}

/** By the value of the switch "script"; a developer can also send the name as a message: #crisis */
const SCRIPTS: Record<string, Script> = {
  main: mainAnswer,
  single: singleAnswer,
  report,
  askChoice,
  askInput,
  askHexagramQuestion,
  unclearPerson,
  photoFace: photoPage('face'),
  photoPalm: photoPage('palm'),
  crisis,
  refuse,
  withhold,
  error: failure,
  rejected: rejection,
  interrupted: interruptedAnswer,
  wrongHash: wronglyConfirmedAnswer,
}

/**
 * The whole text must match: #crisis gives crisis, while "#crisis now" falls through to the
 * switch. An unlisted name such as #hello also hides the switch, and scriptFor goes on to the
 * rituals.
 */
export const wishedScript = ({ account, text }: Pick<Turn, 'account' | 'text'>) =>
  text.match(/^#(\w+)$/)?.[1] ?? account.switches.value('script') ?? ''

export function scriptFor(turn: Turn): Script {
  const { account, metadata } = turn
  const quota = account.switches.value('quota')
  if (quota) return quotaExceeded(quota)
  const named = SCRIPTS[wishedScript(turn)]
  if (named) return named
  const reportType =
    findReportType('launchMode', metadata.ritualLaunchMode) ?? ritualWish(turn.text)?.reportType
  return reportType ? launchRitual(reportType) : mainAnswer
}

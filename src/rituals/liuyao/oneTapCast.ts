/*
 * Draws six random lines and two numbers and hands them to a ritual run as the answers to three
 * steps.
 */
import type { TossedLine } from '@/chat/engine/ritual/ritualCollected.ts'
import type { RitualRun } from '../overlay/createRitualRun.ts'
import { dongAnswer, linesAnswer, shiAnswer } from '../payloads/ritualAnswers.ts'

interface Cast {
  lines: TossedLine[]
  shiNum: number
  dongNum: number
}

/**
 * Math.random stays below 1, so the result is 1 to 6: 0.99 * 6 rounds down to 5 and becomes 6.
 */
const throwDie = () => Math.floor(Math.random() * 6) + 1

/** A hexagram without coins and dice, for developers. */
export const randomCast = (): Cast => ({
  lines: Array.from({ length: 6 }, () => (Math.random() < 0.5 ? 0 : 1)),
  shiNum: throwDie(),
  dongNum: throwDie(),
})

/**
 * Each step waits for the one before it; if one is rejected, the later ones are not sent.
 */
export async function runOneTapCast(advance: RitualRun['advance'], { lines, shiNum, dongNum }: Cast) {
  await advance({ stepId: 'shake', result: linesAnswer(lines) })
  await advance({ stepId: 'report_shi', result: shiAnswer(shiNum) })
  await advance({ stepId: 'report_dong', result: dongAnswer(dongNum) })
}

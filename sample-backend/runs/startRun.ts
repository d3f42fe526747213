import type { Account } from '../core/Account.ts'
import { createRun, type Run, type RunPlace } from './Run.ts'

/** A run may be told again long after its end, but not for ever. */
const KEPT_RUNS = 100

/** Begins a run that plays on by itself. Answers of one conversation wait for each other; reports don't. */
export function startRun(account: Account, place: RunPlace, play: (run: Run) => Promise<void> | void) {
  const { chat, switches } = account
  const pace = switches.value('pace') === 'fast' ? 25 : 1
  const run = createRun({ ...place, pace })
  const earlier = [...chat.runs.values()].filter(
    one => one.conversationId === place.conversationId && !one.isReportRun && !one.isOver(),
  )
  chat.runs.set(run.id, run)
  for (const [id, question] of chat.questions) {
    if (place.isReportRun || question.conversationId !== place.conversationId) continue
    chat.questions.delete(id)
    question.answer(false)
  }
  void playOut()
  return run

  async function playOut() {
    if (!place.isReportRun) for (const one of earlier) await one.over()
    try {
      await play(run)
    } catch (error) {
      console.error('[sample backend] a run broke off', error)
    }
    const conversation = chat.conversations.find(one => one.id === place.conversationId)
    conversation?.messages.push(...run.history(chat.agentActorId))
    run.end()
    forgetOldRuns(chat.runs)
  }
}

function forgetOldRuns(runs: Map<string, Run>) {
  for (const [id, run] of runs) {
    if (runs.size <= KEPT_RUNS) return
    if (run.isOver()) runs.delete(id)
  }
}

/*
 * Plays answers made from the texts of replyTo, each with another ending for the client to handle:
 * confirmed, sent as one message, confirmed with a fixed hash, or interrupted. Each script opens
 * the run before it says or emits anything. Three of them end with commit, while the interrupted
 * one stops after its event.
 */
import { replyTo } from '../samples/replies.ts'
import { modelStep } from './modelStep.ts'
import type { Script } from './Turn.ts'

/** Several messages, confirmed at the end. */
export const mainAnswer: Script = async ({ run, text, mid, isDebug }) => {
  const { texts, citations = [], suggestions } = replyTo(text)
  run.open()
  run.emit('message.meta', { mid })
  run.emit('run_start')
  await run.pause(500)
  if (isDebug) run.emit('message.llm_io', modelStep(text, texts))
  for (const one of texts) await run.say(one)
  if (citations.length > 0) run.emit('message.citations', { citations })
  run.emit('run_done', { suggestions })
  // The commit gets the same citations as the event; without any, no event goes out and an empty
  // list is committed.
  run.commit(citations)
}

export const singleAnswer: Script = async ({ run, text }) => {
  run.open()
  await run.sayAsOne(replyTo(text).texts.join('\n\n'))
  run.commit()
}

/** The page withdraws what it has shown of this one. */
export const wronglyConfirmedAnswer: Script = async ({ run, text, mid }) => {
  run.open()
  run.emit('message.meta', { mid })
  run.emit('run_start')
  for (const one of replyTo(text).texts) await run.say(one)
  run.emit('run_done')
  run.commit([], '0'.repeat(64))
}

/** Cut off by a newer message of the user. */
export const interruptedAnswer: Script = async ({ run, text, mid }) => {
  run.open()
  run.emit('message.meta', { mid })
  run.emit('run_start')
  await run.say(replyTo(text).texts[0] ?? '')
  run.emit('interrupted', { byMessageId: mid })
}

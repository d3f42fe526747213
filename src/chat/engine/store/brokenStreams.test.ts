/*
 * Mixes two answers at random, breaks and replays their streams, and checks that each text is
 * there exactly once at the end. Each seed fixes the texts, the order of frames, the delays and
 * the breaks, so the seed in a failure message is enough to repeat the run.
 */
import { expect, test } from 'vitest'
import { type Frame, masterReply, singleReply } from '../testing/masterReply.ts'
import { startChat } from '../testing/startChat.ts'

/** The same numbers for the same seed, so that a failure can be looked at again. */
function createRandom(seed: number) {
  let state = seed
  return (below: number) => {
    // The product stays below 2^53, so the arithmetic is exact. Seed 1 gives 48271 first, and
    // random(3) then yields 1. Seed 0 would stay 0 for good.
    state = (state * 48_271) % 2_147_483_647
    return state % below
  }
}

test('whatever streams do, each answer is there once, whole and in its order', () => {
  for (let seed = 1; seed <= 300; seed++) {
    const random = createRandom(seed)
    const chat = startChat()
    const answers = ['run-1', 'run-2'].map(runId => {
      const texts = Array.from(
        { length: 1 + random(3) },
        (_, i) => `${runId} ${'说'.repeat(i + random(40))}。`,
      )
      const isSingle = random(3) === 0
      const frames = isSingle ? singleReply(texts, { runId }) : masterReply(texts, { runId, mid: runId })
      // A single reply shows its pieces joined as one text. Each answer breaks at most three
      // times, so the loop comes to an end.
      return { runId, frames, shown: isSingle ? [texts.join('')] : texts, left: frames, breaks: random(4) }
    })
    const apply = (frame: Frame, runId: string, reconnect: boolean) =>
      chat.apply([frame], { streamKey: reconnect ? `${runId}-replay` : runId, reconnect })

    const live = new Set(answers)
    // One frame of a random answer is delivered per round: the answers interleave, but each keeps
    // its own order.
    for (let open = answers; open.length > 0; open = answers.filter(({ left }) => left.length > 0)) {
      const answer = open[random(open.length)]
      const [frame, ...left] = answer?.left ?? []
      if (!answer || !frame) continue
      apply(frame, answer.runId, !live.has(answer))
      answer.left = left
      if (random(5) === 0) chat.advance(random(1500))
      // A lost connection: the run is told again from its beginning.
      if (answer.breaks > 0 && random(8) === 0) {
        // This can also happen after the last frame, so finished answers are replayed as well.
        answer.breaks -= 1
        answer.left = answer.frames
        live.delete(answer)
      }
    }
    // Leaves time for the pauses that are still outstanding.
    chat.advance(60_000)

    const { messages, status, typingMessageIds } = chat.state().chat
    // Messages without text are left out, as the reader doesn't see them; the order is that of the
    // list.
    const textsOf = (runId: string) =>
      messages.filter(message => message.runId === runId && message.text).map(({ text }) => text)
    expect({ status, typingMessageIds }, `seed ${seed}`).toEqual({ status: 'done', typingMessageIds: [] })
    for (const { runId, shown } of answers) expect(textsOf(runId), `seed ${seed}`).toEqual(shown)
  }
})

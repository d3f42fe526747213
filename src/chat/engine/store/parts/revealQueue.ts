import { createTimer } from '../../createTimer.ts'
import { revealPauseMs } from '../../messages/readingPace.ts'
import { omitKeys } from '../../omitKeys.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import { type StagedMessage, type StagedMessages, stagedOfRun, stagedRunId } from './stagedMessages.ts'

type RunDone = ChatStreamEventOf<'run_done'>
type RunId = string | undefined

export type RevealQueue = ReturnType<typeof createRevealQueue>

/**
 * Shows the finished messages of all runs one by one, as someone writes: the first at once, each further
 * one after about the reading time of the one before. A run is complete when its last message has stood
 * for its own reading time.
 */
export function createRevealQueue(
  { clock, get, patch, dispatch }: ChatStoreContext,
  staged: StagedMessages,
  completeRun: (event: RunDone) => void,
) {
  let queue: string[] = []
  let revealingMessage: { id: string; runId: RunId } | null = null
  const revealedLengthByRun = new Map<RunId, number>()
  const heldRunDone = new Map<RunId, RunDone>()
  const revealTimer = createTimer(clock)
  const holdTimer = createTimer(clock)

  const readingTimeOf = (runId: RunId) => revealPauseMs(revealedLengthByRun.get(runId) ?? 0)

  function schedule() {
    if (revealTimer.isRunning()) return
    queue = queue.filter(id => staged.has(id))
    const next = staged.get(queue[0] ?? '')
    if (next) {
      const pauseMs = readingTimeOf(stagedRunId(next))
      if (pauseMs > 0) revealTimer.start(pauseMs, revealNext)
      else revealNext()
    } else if (revealingMessage && !holdTimer.isRunning()) {
      holdTimer.start(readingTimeOf(revealingMessage.runId), closeRevealing)
    }
  }

  function revealNext() {
    revealTimer.stop()
    const entry = staged.get(queue.shift() ?? '')
    if (entry) {
      const runId = stagedRunId(entry)
      // Close first: while this message is staged, the run can't complete before it is shown.
      closeRevealing()
      show(entry)
      revealingMessage = { id: entry.message.id, runId }
    }
    schedule()
  }

  function show(entry: StagedMessage) {
    const { message, text } = entry
    staged.delete(message.id)
    revealedLengthByRun.set(stagedRunId(entry), text.length)
    dispatch({ type: 'MESSAGE_START', message: { ...message, text } })
    takeCardsOfPlaceholder(message.id, stagedRunId(entry))
  }

  /** A report may come before the first words: until then an empty message under the run's own id holds it. */
  function takeCardsOfPlaceholder(messageId: string, runId: RunId = '') {
    const { chat, messageCards } = get()
    const waiting = messageCards[runId]
    const placeholder = chat.messages.find(({ id }) => id === runId)
    if (!waiting || messageId === runId || placeholder?.text !== '') return
    patch({
      messageCards: {
        ...omitKeys(messageCards, [runId]),
        [messageId]: [...(messageCards[messageId] ?? []), ...waiting],
      },
    })
  }

  /** For messages whose turn to be read is over: all at once. */
  function showWithoutPause(entry: StagedMessage) {
    if (entry.text.trim() === '') return drop(entry)
    show(entry)
    dispatch({ type: 'MESSAGE_END', id: entry.message.id })
  }

  /** Cards below a message that never appears would keep their reports from being shown elsewhere. */
  function drop({ message }: StagedMessage) {
    staged.delete(message.id)
    patch({ messageCards: omitKeys(get().messageCards, [message.id]) })
  }

  function closeRevealing() {
    if (!revealingMessage) return
    const { id, runId } = revealingMessage
    revealingMessage = null
    holdTimer.stop()
    dispatch({ type: 'MESSAGE_END', id })
    tryCompletion(runId)
  }

  function closeRevealingOf(runId: RunId) {
    if (revealingMessage?.runId === runId) closeRevealing()
  }

  function tryCompletion(runId: RunId) {
    const event = heldRunDone.get(runId)
    const isBeingRead = revealingMessage !== null && revealingMessage.runId === runId
    if (!event || isBeingRead || stagedOfRun(staged, runId).length > 0) return
    heldRunDone.delete(runId)
    completeRun(event)
  }

  return {
    tryCompletion,
    hasMore: () => queue.length > 0,

    /** The run is over for the server; for the reader it is when its messages are out. */
    holdRunDone(event: RunDone, runId: RunId) {
      heldRunDone.set(runId, event)
      tryCompletion(runId)
    },

    stage(entry: StagedMessage) {
      queue = queue.filter(id => id !== entry.message.id)
      staged.set(entry.message.id, entry)
    },

    /** A message that is whole, waiting or being read, takes no more: only a replay can bring its text again. */
    addText(messageId: string, text: string) {
      const entry = staged.get(messageId)
      if (entry) entry.text += entry.ended ? '' : text
      else if (revealingMessage?.id !== messageId)
        dispatch({ type: 'MESSAGE_DELTA', id: messageId, delta: text })
    },

    /** A shown message is written anew: what ended it and its run no longer counts, and will come again. */
    restart(messageId: string, runId: RunId) {
      staged.delete(messageId)
      heldRunDone.delete(runId)
      if (revealingMessage?.id !== messageId) return
      revealingMessage = null
      holdTimer.stop()
    },

    /** The message has all its text. */
    endStaged(entry: StagedMessage) {
      const runId = stagedRunId(entry)
      entry.ended = true
      if (entry.text.trim() === '') {
        drop(entry)
        tryCompletion(runId)
        return
      }
      if (!queue.includes(entry.message.id)) queue.push(entry.message.id)
      if (revealingMessage?.runId === runId) holdTimer.stop()
      schedule()
    },

    /** The typewriter has shown the whole message: the next one needn't wait. */
    notifyRevealed(messageId: string) {
      if (revealingMessage?.id !== messageId) return
      revealTimer.stop()
      closeRevealing()
      if (queue.length > 0) revealNext()
    },

    /** Shows what waits in the queue for these runs. */
    flushRuns(runIds: ReadonlySet<string>) {
      const isFlushed = (runId: RunId) => runId !== undefined && runIds.has(runId)
      const waiting = queue.flatMap(id => staged.get(id) ?? [])
      const last = waiting.findLastIndex(entry => isFlushed(stagedRunId(entry)))
      revealTimer.stop()
      if (last >= 0 || isFlushed(revealingMessage?.runId)) closeRevealing()
      // What waits before them was said before.
      for (const entry of waiting.slice(0, last + 1)) {
        showWithoutPause(entry)
        tryCompletion(stagedRunId(entry))
      }
      schedule()
    },

    /** A failed run: shows all it has, ended or not, and never completes it. */
    flushFailedRun(runId: string) {
      heldRunDone.delete(runId)
      revealTimer.stop()
      closeRevealingOf(runId)
      const inOrder = stagedOfRun(staged, runId).sort((a, b) => (a.message.seq ?? 0) - (b.message.seq ?? 0))
      inOrder.forEach(showWithoutPause)
      schedule()
    },

    /** What was shown stays; what wasn't never appears. */
    discardRun(runId: string) {
      heldRunDone.delete(runId)
      closeRevealingOf(runId)
      stagedOfRun(staged, runId).forEach(drop)
      queue = queue.filter(id => staged.has(id))
      if (queue.length === 0) revealTimer.stop()
      revealedLengthByRun.delete(runId)
      schedule()
    },

    clear() {
      revealTimer.stop()
      holdTimer.stop()
      staged.clear()
      queue = []
      revealingMessage = null
      revealedLengthByRun.clear()
      heldRunDone.clear()
    },
  }
}

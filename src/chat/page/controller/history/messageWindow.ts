import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'

// The page draws only the newest messages. The part grows as the user scrolls towards older ones.

type Messages = readonly ChatMessageRecord[]

export const MESSAGE_WINDOW_SIZE = 40
export const MESSAGE_WINDOW_STEP = 40

/** Where older messages were added, so that the rows already drawn stay the elements they are. */
export interface HistoryBatchMarks {
  /** The oldest message drawn before the first growth. */
  liveStartId: string | null
  /** The oldest message drawn after each growth. */
  batchStartIds: readonly string[]
}

export const EMPTY_HISTORY_BATCH_MARKS: HistoryBatchMarks = { liveStartId: null, batchStartIds: [] }

const wholeStep = (size: number) => Math.max(1, Math.floor(size))

export const growMessageWindow = (size: number, step = MESSAGE_WINDOW_STEP) => size + wholeStep(step)
export const windowCoversAll = (loadedCount: number, size: number) => size >= loadedCount

/** The oldest message that a window of this size shows. */
export const windowStartId = (messages: Messages, size: number): string | undefined =>
  messages[Math.max(0, messages.length - wholeStep(size))]?.id

/** The newest messages, and further back to the one that is being written. */
export function visibleMessageWindow(messages: Messages, size: number, streamingId: string | null): Messages {
  const start = Math.max(0, messages.length - wholeStep(size))
  const streamingAt = streamingId === null ? -1 : messages.findIndex(({ id }) => id === streamingId)
  return messages.slice(streamingAt < 0 ? start : Math.min(start, streamingAt))
}

const SPLIT_ID = /^(.*):\d+$/s

/** An answer in several messages may leave an empty one behind, under the id of the whole. */
export function dropEmptyPlaceholderReplies(messages: Messages): Messages {
  const wholeIds = new Set(messages.flatMap(({ id }) => SPLIT_ID.exec(id)?.[1] ?? []))
  const isPlaceholder = ({ id, role, text }: ChatMessageRecord) =>
    role === 'avatar' && wholeIds.has(id) && !hasVisibleText(text)
  return messages.some(isPlaceholder) ? messages.filter(message => !isPlaceholder(message)) : messages
}

export function recordHistoryBatch(
  marks: HistoryBatchMarks,
  previousStartId: string | undefined,
  newStartId: string | undefined,
): HistoryBatchMarks {
  if (!previousStartId || !newStartId || previousStartId === newStartId) return marks
  return {
    liveStartId: marks.liveStartId ?? previousStartId,
    batchStartIds: [...marks.batchStartIds, newStartId],
  }
}

/** Rows from `start` up to, not including, `end`. */
export interface RenderBlock {
  key: string
  start: number
  end: number
}

export const RESIDUE_BLOCK_KEY = 'hb-residue'

/** The drawn messages as a live list and blocks of history above it, the newest block first. */
export function computeRenderBlocks(
  ids: readonly string[],
  { liveStartId, batchStartIds }: HistoryBatchMarks,
): { liveStart: number; blocks: RenderBlock[] } {
  const liveStart = liveStartId === null ? -1 : ids.indexOf(liveStartId)
  if (liveStart < 0) {
    return { liveStart: 0, blocks: batchStartIds.map(key => ({ key, start: 0, end: 0 })) }
  }
  const blocks: RenderBlock[] = []
  let end = liveStart
  for (const key of batchStartIds) {
    const at = ids.indexOf(key)
    const start = at < 0 || at > end ? 0 : at
    blocks.push({ key, start, end })
    end = start
  }
  if (end > 0) blocks.push({ key: RESIDUE_BLOCK_KEY, start: 0, end })
  return { liveStart, blocks }
}

interface LoadMoreThresholds {
  triggerThreshold: number
  rearmThreshold: number
}

/** One approach to the oldest end loads one page; the next needs the list to have moved away first. */
export function decideLoadMore(
  distance: number,
  armed: boolean,
  { triggerThreshold, rearmThreshold }: LoadMoreThresholds,
): { load: boolean; armed: boolean } {
  const isArmed = armed || distance > rearmThreshold
  const load = isArmed && distance <= triggerThreshold
  return { load, armed: isArmed && !load }
}

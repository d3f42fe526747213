/*
 * Adds a button to a message for each of its cards that has recorded model frames. Card and frames
 * are matched by the tool call id in the card's payload, and a tap asks the chat store to open the
 * overlay for that id.
 */
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { BUBBLE_INDENT } from '../messages/bubbleMetrics.ts'
import { llmIoFramesFor } from './llmIoFrames.ts'

/** What the model was told when it wrote a report. */
export function ReportLlmIoChips({ cards }: { cards: readonly ChatCard[] }) {
  const frames = useChatStore(chat => chat.ephemeralLlmIo)
  return cards.map(({ id, payload }) => {
    // The payload may have any shape, hence the check for a plain object before the field is read.
    const toolCallId = textOf(asPlainObject(payload)?.sourceToolCallId)
    // The overlay looks frames up by the same field, so a button appears only where there is
    // something to show.
    if (llmIoFramesFor(frames, 'sourceToolCallId', toolCallId).length === 0) return null
    return (
      <button
        key={id}
        type="button"
        className="cursor-pointer self-start rounded-full border border-hair px-10 py-3 font-mono text-11 text-ink-soft"
        style={{ marginLeft: BUBBLE_INDENT }}
        onClick={() => useChatStore.getState().openLlmIoOverlayForToolCall(toolCallId)}
        {...testIdProps(`chat.report-llm-io.${id}`)}
      >
        io · 报告调试
      </button>
    )
  })
}

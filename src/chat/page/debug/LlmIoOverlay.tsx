/*
 * Shows the recorded model frames of either a run or a single tool call in a sheet from the top.
 * The chat store holds the id of one or the other, and the sheet is visible while there is such an
 * id. Closing goes through the store's own action, so no open state is kept here.
 */
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LlmIoFrameView } from './LlmIoFrameView.tsx'
import { llmIoFramesFor } from './llmIoFrames.ts'

/** What the model was told in each step, and what it answered. */
export function LlmIoOverlay() {
  const runId = useChatStore(chat => chat.llmIoOverlayRunId)
  const toolCallId = useChatStore(chat => chat.llmIoOverlayToolCallId)
  const table = useChatStore(chat => chat.ephemeralLlmIo)
  // An action isn't data to watch, so it is read without a subscription.
  const { closeLlmIoOverlay } = useChatStore.getState()
  // The tool call goes first: if both ids are set, only its frames are listed, and the header adds
  // that they belong to a report.
  const frames = toolCallId
    ? llmIoFramesFor(table, 'sourceToolCallId', toolCallId)
    : llmIoFramesFor(table, 'runId', runId)
  return (
    <BottomSheet
      visible={Boolean(runId ?? toolCallId)}
      side="top"
      onClose={closeLlmIoOverlay}
      className="flex h-full flex-col font-ui"
    >
      <div
        className="flex shrink-0 items-center justify-between border-hair border-b px-16 py-12 text-14 text-ink"
        {...testIdProps('chat.llm-io-overlay.header')}
      >
        LLM I/O 调试{toolCallId && ' · 报告生成'}
        <button
          type="button"
          className="cursor-pointer rounded-full border border-hair px-12 py-4 text-12 text-ink-soft"
          onClick={closeLlmIoOverlay}
          {...testIdProps('chat.llm-io-overlay.close')}
        >
          收起
        </button>
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto p-12">
        {frames.length === 0 && (
          <p className="text-[12px] text-ink-ghost">本轮无 LLM I/O 调试帧(刷新会话即清空 · ephemeral)。</p>
        )}
        {frames.map(frame => (
          <LlmIoFrameView key={`${frame.runId}:${frame.stepIndex}`} frame={frame} />
        ))}
      </div>
    </BottomSheet>
  )
}

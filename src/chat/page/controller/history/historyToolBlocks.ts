import type { MessagePage } from '@/api/conversationEndpoints.ts'
import type { HistoryToolResult, HistoryToolUse } from '@/chat/engine/store/ChatStoreState.ts'

/** The tool calls of a page and their results, by call; the newest of the same call counts. */
export function historyToolBlocksOf({ data }: MessagePage) {
  const uses: Record<string, HistoryToolUse> = {}
  const results: Record<string, HistoryToolResult> = {}
  for (const { id: messageId, content } of data) {
    for (const block of Array.isArray(content) ? content : []) {
      if (block?.type === 'tool_use' && typeof block.id === 'string') {
        uses[block.id] ??= { name: block.name, input: block.input, messageId }
      } else if (block?.type === 'tool_result' && typeof block.tool_use_id === 'string') {
        results[block.tool_use_id] ??= { content: block.content, isError: block.is_error === true }
      }
    }
  }
  return { uses, results }
}

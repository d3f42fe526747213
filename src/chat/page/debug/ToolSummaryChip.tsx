/*
 * Draws the tool calls of a message as a chip with a glyph and a short text. A running call
 * decides the text first, then failures, then cut results; only without any of them does it say
 * that all is done.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ToolCallSummary } from './toolCallSummary.ts'
import { toolDisplayName, toolStatusGlyph } from './toolCallTexts.ts'

/** All tool calls of a message on one line. */
export function ToolSummaryChip({ summary }: { summary: ToolCallSummary }) {
  const { total, running, failed, truncated = 0 } = summary
  if (total === 0) return null
  return (
    <span
      className="inline-flex max-w-full gap-6 truncate rounded-full border border-hair bg-paper-card px-12 py-4 font-ui text-12 text-ink-soft"
      data-running={running}
      data-truncated={truncated > 0}
      {...testIdProps('chat.tool-summary-chip')}
    >
      <span>{toolStatusGlyph(running, failed === 0 && truncated === 0)}</span>
      <span className="truncate">{summaryText(summary)}</span>
    </span>
  )
}

export function summaryText(summary: ToolCallSummary): string {
  const { total, completed, running, failed, truncated, runningToolName } = summary
  if (running) {
    const activity = runningToolName ? `正在 ${toolDisplayName(runningToolName)}…` : '调用工具中…'
    return `${activity}(${completed}/${total})`
  }
  // Of 3 calls, 1 failed and 1 cut give `调用 3 个工具 · 1 失败 · 1 截断`; with the cut one alone it ends
  // in ` · 1 个结果已截断`, the longer wording.
  const cut = truncated ? ` · ${truncated} ${failed > 0 ? '截断' : '个结果已截断'}` : ''
  const outcome = failed > 0 ? ` · ${failed} 失败${cut}` : cut || ' · 完成'
  return `调用 ${total} 个工具${outcome}`
}

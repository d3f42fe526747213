/*
 * Condenses a list of tool calls into counts and one tool name. The truncated count and the name
 * are left out of the result when there is nothing to tell.
 */
import { asPlainObject } from '@/shared/values.ts'

interface ToolCall {
  status?: string
  toolName?: string
  payload?: unknown
}

export interface ToolCallSummary {
  total: number
  completed: number
  failed: number
  running: boolean
  /** Calls whose output the server has cut. */
  truncated?: number
  runningToolName?: string
}

export function summarizeToolCalls(calls: readonly ToolCall[]): ToolCallSummary {
  const count = (test: (call: ToolCall) => boolean) => calls.filter(test).length
  // A missing status counts as completed too, and a failed call is in both `completed` and
  // `failed`.
  const completed = count(({ status }) => status !== 'running')
  const truncated = count(({ payload }) => isTruncatedToolOutput(payload))
  // The first running call with a name supplies it. Otherwise the first call does, even if it is
  // done.
  const runningToolName =
    calls.find(({ status, toolName }) => status === 'running' && toolName)?.toolName ?? calls[0]?.toolName
  return {
    total: calls.length,
    completed,
    failed: count(({ status }) => status === 'error'),
    running: completed < calls.length,
    ...(truncated > 0 && { truncated }),
    ...(runningToolName && { runningToolName }),
  }
}

export const isTruncatedToolOutput = (output: unknown) => asPlainObject(output)?.__tavikTruncated === true

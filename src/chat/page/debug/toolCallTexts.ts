/*
 * Turns the raw parts of a tool call into short display strings. The functions share no state
 * apart from a fixed table of names, and each copes with missing or odd input by returning a
 * general or empty text.
 */
import { isPlainObject } from '@/shared/values.ts'
import { toolActivityLabel } from '../messages/toolActivity.ts'

const TOOL_LABELS: ReadonlyMap<string, string> = new Map([
  ['knowledge.qa', '查阅古籍'],
  ['knowledge.search', '查阅古籍'],
  ['knowledge.ingest', '收录典籍'],
  ['memory.search', '回忆'],
  ['memory.write', '记下来'],
  ['memory.upsert', '记下来'],
  ['memory.update', '记下来'],
  ['memory.remove', '忘掉'],
  ['memory.recall', '回忆'],
  ['bazi.start', '起盘'],
  ['bazi.pick_subject', '选命主'],
  ['bazi.cast', '排盘'],
  ['bazi.confirm_birth', '核对生辰'],
  ['bazi.report', '写生辰报告'],
  ['liuyao.divine', '起卦'],
  ['liuyao.pick_subject', '选问主'],
  ['liuyao.capture_question', '记问事'],
  ['liuyao.cast', '摇卦起卦'],
  ['liuyao.report', '写解象报告'],
  ['report.generate', '书写报告'],
  ['mingshu.generate', '书写生辰报告'],
  ['media.generate', '绘制图卷'],
  ['session.fetch_history', '翻看历史'],
  ['session.fetch_image', '取出图片'],
  ['session.fetch_tool_call', '回顾对话'],
  ['session.fetch_tool_result', '回顾对话'],
  ['chat.ask_choice', '请你选择'],
  ['chat.ask_input', '请你补充'],
])

/**
 * The table is matched by the full tool name; any other name, the empty one included, gets the
 * more general activity label.
 */
export const toolDisplayName = (toolName = '') => TOOL_LABELS.get(toolName) ?? toolActivityLabel(toolName)

/**
 * Strings are returned without quotes. A value that JSON can't express, such as a cycle, ends in
 * `String(value)`.
 */
export function toolValueText(value: unknown): string {
  if (value === undefined || value === null) return ''
  if (typeof value === 'string') return value
  try {
    return JSON.stringify(value, null, 2) ?? String(value)
  } catch {
    return String(value)
  }
}

const MAX_LISTED_ARGS = 4

/** The first arguments of a call, each in a few characters. */
export function toolArgsSummary(args: unknown): string {
  // Arguments after the fourth are dropped without a sign that there were more.
  if (!isPlainObject(args)) return ''
  return Object.entries(args)
    .slice(0, MAX_LISTED_ARGS)
    .map(([name, value]) => `${name}=${shortValue(value)}`)
    .join(' · ')
}

function shortValue(value: unknown): string {
  // Only the length of an array is told: `['a', 'b']` becomes `[2]`.
  if (Array.isArray(value)) return `[${value.length}]`
  // Null and undefined end up as `{…}` too, like objects.
  return ['string', 'number', 'boolean'].includes(typeof value) ? String(value) : '{…}'
}

/**
 * Running outranks the outcome, and a failure is told without its duration.
 */
export function toolStatusText(running: boolean, ok: boolean, durationMs?: number): string {
  if (running) return ''
  if (!ok) return '执行失败'
  if (durationMs === undefined) return '完成'
  // Two decimals below ten seconds and one from there on: 1234 ms gives 1.23s, 12345 ms gives
  // 12.3s.
  return `· ${(durationMs / 1000).toFixed(durationMs >= 10_000 ? 1 : 2)}s`
}

export function toolStatusGlyph(running: boolean, ok: boolean): string {
  if (running) return '…'
  // The second code point asks for the emoji form of the warning sign.
  return ok ? '✓' : '\u26A0\uFE0F'
}

/*
 * Turns one recorded model step into a flat list of labelled text blocks in reading order, from
 * its figures and what the model was told to what it answered and what its tools gave back.
 * Request and response are read as loosely typed objects: a list section without records adds no
 * blocks, while an answer with neither text nor calls still gets a block that says so. Keys are
 * built from a section prefix and an index, so they identify a block only within its frame.
 * Message content goes through a renderer for parts, and other values through the JSON printer.
 */
import type { LlmIoFrame } from '@/chat/engine/stream/ChatStreamEvent.ts'
import { numberOf, recordsOf, textOf } from '@/shared/looseFields.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'

/** One piece of what a model was told, or answered. */
export interface LlmIoBlock {
  key: string
  label: string
  meta: string
  kind: 'text' | 'json'
  text: string
}

const LLM_IO_TIER_LABELS: ReadonlyMap<string, string> = new Map([
  ['tier0', 'Tier0 · Platform'],
  ['tier2', 'Tier2 · Persona'],
  ['tier3', 'Tier3 · Memory/Knowledge'],
  ['tier4', 'Tier4 · Conversation'],
  ['policyEcho', 'PolicyEcho'],
])

const LLM_IO_PREVIEW_CHARS = 120

export function buildLlmIoBlocks(frame: LlmIoFrame): LlmIoBlock[] {
  const request = asPlainObject(frame.request) ?? {}
  const response = asPlainObject(frame.response) ?? {}
  const answer = textOf(response.content)
  const calls = recordsOf(response.toolCalls)
  return [
    { key: 'meta', label: 'META', meta: '', kind: 'text', text: frameFigures(frame, response) },
    ...recordsOf(request.systemSections).map(({ tier, label, content }, i) => {
      // A tier that the map doesn't know is shown under its raw name.
      const tierLabel = LLM_IO_TIER_LABELS.get(textOf(tier)) ?? textOf(tier)
      return block(`sys-${i}`, `system · ${tierLabel} — ${textOf(label)}`, textOf(content))
    }),
    ...recordsOf(request.tools).map(({ name, kind, inputSchema }, i) =>
      block(
        `tool-${i}`,
        `tool · ${textOf(name)} · ${textOf(kind)} · 全程可见`,
        prettyJson(inputSchema),
        'json',
      ),
    ),
    ...recordsOf(request.history).map(({ role, toolCallId, content }, i) => {
      // A tool call id follows the role when there is one, as in `history[2] · [tool] abc`.
      const label = `history[${i}] · [${textOf(role)}]${toolCallId ? ` ${toolCallId}` : ''}`
      return block(`hist-${i}`, label, llmIoContentText(content))
    }),
    block('user', 'user', llmIoContentText(request.userMessage)),
    ...(answer ? [block('out-text', 'output · text', answer)] : []),
    ...calls.map(({ name, kind, args }, i) =>
      block(`out-call-${i}`, `output → ${textOf(name)} · ${textOf(kind)}`, prettyJson(args), 'json'),
    ),
    ...(answer || calls.length > 0 ? [] : [{ ...block('out-empty', 'output', '(无输出)'), meta: '' }]),
    ...recordsOf(frame.toolResults).map(toolResultBlock),
  ]
}

/**
 * The size is taken from the finished text, so JSON is measured with its indentation, in UTF-16
 * units as `length` counts them.
 */
const block = (key: string, label: string, text: string, kind: LlmIoBlock['kind'] = 'text'): LlmIoBlock => ({
  key,
  label,
  meta: formatCharCount(text.length),
  kind,
  text,
})

function frameFigures({ modelId, skuKey, latencyMs, usage }: LlmIoFrame, response: PlainObject): string {
  const { tokensIn, tokensOut, tokensCacheRead, tokensCacheWrite } = asPlainObject(usage) ?? {}
  const known = (value: unknown) => textOf(value) || '?'
  // `??` lets a zero stand, where the `||` above also turns empty text into a question mark.
  const count = (value: unknown) => numberOf(value) ?? '?'
  return [
    `model=${known(modelId)}`,
    `sku=${known(skuKey)}`,
    `stop=${known(response.stopReason)}`,
    `latency=${count(latencyMs)}ms`,
    `tok in/out=${count(tokensIn)}/${count(tokensOut)}`,
    `cache r/w=${count(tokensCacheRead)}/${count(tokensCacheWrite)}`,
  ].join('  ')
}

function toolResultBlock({ name, ok, pending, error, data }: PlainObject, i: number): LlmIoBlock {
  // Pending outranks ok, so a result that carries both flags is still shown as pending.
  const status = pending ? 'pending' : ok ? 'ok' : 'error'
  const failure = error ? llmIoContentText(error) : ''
  // Error text comes first, and the pending notice only when there is no data yet. An error that
  // renders as empty text falls through to the data.
  const text = failure || (pending && data == null ? '(pending · 无数据)' : prettyJson(data))
  return block(`tr-${i}`, `result · ${textOf(name)} · ${status}`, text, failure || pending ? 'text' : 'json')
}

/**
 * Puts a comma wherever the digits up to the end form whole groups of three: 1234567 becomes
 * 1,234,567. `\B` prevents a leading comma, so 123 stays as it is.
 */
export const formatCharCount = (count: number) => `${String(count).replace(/\B(?=(\d{3})+$)/g, ',')} chars`

export function prettyJson(value: unknown): string {
  if (value == null) return '(无数据)'
  try {
    // `JSON.stringify` returns undefined for a function or symbol and throws on a cycle or a
    // bigint; both cases end in `String(value)`.
    return JSON.stringify(value, null, 2) ?? String(value)
  } catch {
    return String(value)
  }
}

export function llmIoContentText(content: unknown): string {
  if (typeof content === 'string') return content
  return Array.isArray(content) ? content.map(llmIoPartText).join('\n') : prettyJson(content)
}

function llmIoPartText(part: unknown): string {
  if (typeof part === 'string') return part
  // A part that isn't an object leaves these fields undefined and reaches the default case, which
  // prints it whole.
  const { type, text, name, tool_use_id, toolCallId, id } = asPlainObject(part) ?? {}
  switch (type) {
    case 'text':
      return textOf(text)
    case 'tool_use':
      return `[tool_use: ${textOf(name) || '?'}]`
    case 'tool_result':
      // The first of the three id fields that isn't null or undefined counts, cut to 20
      // characters.
      return `[tool_result: ${textOf(tool_use_id ?? toolCallId ?? id).slice(0, 20)}]`
    default:
      return prettyJson(part)
  }
}

export function llmIoPreview(text: string): string {
  // Whitespace is collapsed before measuring, so line breaks and indentation don't use up the
  // limit. A line of 121 characters becomes 120 and an ellipsis.
  const line = text.replace(/\s+/g, ' ').trim()
  return line.length > LLM_IO_PREVIEW_CHARS ? `${line.slice(0, LLM_IO_PREVIEW_CHARS)}…` : line
}

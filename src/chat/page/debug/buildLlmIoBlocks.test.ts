/*
 * Pins down how a recorded model step is cut into blocks: their order, labels, kinds and texts,
 * along with the short forms for counts and previews. `shown` keeps just the three fields to
 * compare, so a block's other fields aren't checked here.
 */
import { expect, test } from 'vitest'
import { buildLlmIoBlocks, formatCharCount, llmIoPreview } from './buildLlmIoBlocks.ts'

const shown = (frame: Record<string, unknown>) =>
  buildLlmIoBlocks(frame).map(({ label, kind, text }) => [label, kind, text])

test('a step is told from what the model knew to what came of it', () => {
  // One part of each sort: plain text, a tool call, and a result whose id of 30 characters is
  // expected cut to 20.
  const parts = ['先看', { type: 'tool_use', name: 'x' }, { type: 'tool_result', id: 'a'.repeat(30) }]
  const frame = {
    request: {
      systemSections: [{ tier: 'tier2', label: '老师', content: '温和' }],
      history: [{ role: 'user', content: parts }],
      userMessage: '问',
    },
    response: { content: '答', toolCalls: [{ name: 'x', kind: 'read', args: {} }] },
    toolResults: [
      { name: 'x', pending: true },
      { name: 'x', error: '超时' },
      { name: 'x', ok: true, data: 1 },
    ],
  }
  // Skips the first block, `META`, whose label the next test checks.
  expect(shown(frame).slice(1)).toEqual([
    ['system · Tier2 · Persona — 老师', 'text', '温和'],
    ['history[0] · [user]', 'text', `先看\n[tool_use: x]\n[tool_result: ${'a'.repeat(20)}]`],
    ['user', 'text', '问'],
    ['output · text', 'text', '答'],
    ['output → x · read', 'json', '{}'],
    ['result · x · pending', 'text', '(pending · 无数据)'],
    ['result · x · error', 'text', '超时'],
    ['result · x · ok', 'json', '1'],
  ])
})

test('a step without anything is told all the same', () => {
  expect(shown({}).map(([label]) => label)).toEqual(['META', 'user', 'output'])
  expect([999, 1000, 1234567].map(formatCharCount)).toEqual(['999 chars', '1,000 chars', '1,234,567 chars'])
  // One character over the limit: 120 are kept and the ellipsis follows.
  expect(llmIoPreview(`${'字'.repeat(121)}`)).toBe(`${'字'.repeat(120)}…`)
})

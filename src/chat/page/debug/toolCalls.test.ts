/*
 * Checks the tool call counts, the wording of single calls and the line that the summary chip
 * makes of the counts. The last test runs both steps in a row, so a change to the summary's fields
 * shows up there as changed words.
 */
import { expect, test } from 'vitest'
import { summaryText } from './ToolSummaryChip.tsx'
import { summarizeToolCalls } from './toolCallSummary.ts'
import { toolArgsSummary, toolDisplayName, toolStatusText, toolValueText } from './toolCallTexts.ts'

test('tool calls are summed up by what runs and what went wrong', () => {
  const done = { status: 'done', toolName: 'x' }
  expect(summarizeToolCalls([])).toEqual({ total: 0, completed: 0, failed: 0, running: false })
  // The running call has no name, so the first call lends its own.
  expect(summarizeToolCalls([done, { status: 'running' }]).runningToolName).toBe('x')
  // Here the first call is the nameless one, and the named call behind it isn't consulted because
  // it doesn't run.
  expect(summarizeToolCalls([{ status: 'running' }, done])).not.toHaveProperty('runningToolName')
  expect(
    summarizeToolCalls([done, { status: 'error', toolName: 'y', payload: { __tavikTruncated: true } }]),
  ).toMatchObject({ completed: 2, failed: 1, truncated: 1, running: false })
})

test('tool calls are told in words', () => {
  // The last two names aren't in the table and show the fallback label.
  expect([toolDisplayName('bazi.cast'), toolDisplayName('liuyao.other'), toolDisplayName()]).toEqual([
    '排盘',
    '起卦推演',
    '为你查证',
  ])
  // The fifth argument, `last`, is beyond the limit and must not appear.
  expect(toolArgsSummary({ q: '工作', n: 3, ids: ['a', 'b'], at: {}, last: true })).toBe(
    'q=工作 · n=3 · ids=[2] · at={…}',
  )
  expect([toolStatusText(false, true, 12_345), toolStatusText(false, true, 1234)]).toEqual([
    '· 12.3s',
    '· 1.23s',
  ])
  // An object that contains itself makes `JSON.stringify` throw, which leads to the plain string
  // form.
  const circle: Record<string, unknown> = {}
  circle.self = circle
  expect([toolValueText(circle), toolValueText(null)]).toEqual(['[object Object]', ''])
})

test('all calls of a message are told in one line', () => {
  const text = (...statuses: string[]) =>
    summaryText(summarizeToolCalls(statuses.map(status => ({ status, toolName: 'bazi.cast' }))))
  // The failed call counts as completed, hence 2 of 3 while one still runs.
  expect([text('done', 'running', 'error'), text('done', 'error'), text('done')]).toEqual([
    '正在 排盘…(2/3)',
    '调用 2 个工具 · 1 失败',
    '调用 1 个工具 · 完成',
  ])
  // Neither call has failed, so the cut result is what the line reports.
  const cut = { status: 'done', payload: { __tavikTruncated: true } }
  expect(summaryText(summarizeToolCalls([cut, { status: 'done' }]))).toBe('调用 2 个工具 · 1 个结果已截断')
})

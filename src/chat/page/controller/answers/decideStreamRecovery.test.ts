/*
 * Pins down when a broken stream is passed through as an error, opened again or given up, and
 * which runs are still worth another try.
 */
import { expect, test } from 'vitest'
import { decideStreamRecovery } from './decideStreamRecovery.ts'

test.each([
  { name: 'a refusal is told', errKind: 'http', served: ['a'], tried: 0, action: 'passthrough' },
  { name: 'a loss before any run is told', errKind: 'timeout', served: [], tried: 0, action: 'passthrough' },
  { name: 'a loss is recovered', errKind: 'network', served: ['a'], tried: 1, action: 'reconnect' },
  { name: 'but not for ever', errKind: 'timeout', served: ['a'], tried: 2, action: 'terminal' },
] as const)('$name', ({ errKind, served, tried, action }) => {
  // Each served run gets the same count; against the default limit of 2, one try still reconnects
  // and two are terminal.
  const attempts = new Map(served.map(runId => [runId, tried]))
  expect(decideStreamRecovery({ errKind, servedRunIds: served, attempts }).action).toBe(action)
})

test('only the runs with attempts left are opened again', () => {
  // Run b has no entry and counts as 0 tries, so it alone stays below 2.
  const attempts = new Map([['a', 2]])
  expect(decideStreamRecovery({ errKind: 'timeout', servedRunIds: ['a', 'b'], attempts })).toEqual({
    action: 'reconnect',
    runIds: ['b'],
  })
})

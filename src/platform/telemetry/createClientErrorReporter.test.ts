/*
 * Runs the reporter with fixed surroundings and looks at the records that reach its transport.
 */
import { expect, test, vi } from 'vitest'
import { type ClientErrorRecord, createClientErrorReporter } from './createClientErrorReporter.ts'

function startReporter(transport?: (record: ClientErrorRecord) => void) {
  const sent: ClientErrorRecord[] = []
  const reporter = createClientErrorReporter({
    platform: 'h5',
    appVersion: '1.2.3',
    release: 'abc123',
    sessionId: 'session',
    route: () => '/chat?conversationId=c1',
    transport: transport ?? (record => sent.push(record)),
    // A fixed time makes the timestamp predictable.
    now: () => Date.parse('2026-03-01T08:00:00Z'),
  })
  return { ...reporter, sent }
}

test('a report says what failed and where, in the agreed order, and nothing about the user', () => {
  const { report, sent } = startReporter()
  const error = new Error('用户 phone: 13800001111 未找到')
  // One headline and twenty frames with Windows line ends. The limit of 8 frames leaves 9 lines,
  // joined by a plain line feed.
  error.stack = ['Error: x', ...Array.from({ length: 20 }, (_, i) => `  at f${i}`)].join('\r\n')
  report({ kind: 'uncaught_error', error, kindHint: 'billing.cancel' })
  // Compared as text because toEqual would accept the keys in another order.
  expect(JSON.stringify(sent[0])).toBe(
    JSON.stringify({
      kind: 'uncaught_error',
      platform: 'h5',
      appVersion: '1.2.3',
      release: 'abc123',
      route: '/chat',
      kindHint: 'billing.cancel',
      message: '用户 phone: [redacted] 未找到',
      stack: ['Error: x', ...Array.from({ length: 8 }, (_, i) => `  at f${i}`)].join('\n'),
      sessionId: 'session',
      timestamp: '2026-03-01T08:00:00.000Z',
      sampleRate: 1,
    }),
  )
})

test('each failure is told once, and ten at most', () => {
  const { report, sent } = startReporter()
  // Of 24 reports, 12 repeat the one before them. The failures numbered 10 and 11 come after the
  // tenth record and are dropped.
  for (let i = 0; i < 12; i++) {
    report({ kind: 'unhandled_rejection', error: `failure ${i}` })
    report({ kind: 'unhandled_rejection', error: `failure ${i}` })
  }
  expect(sent.map(({ message }) => message)).toEqual(Array.from({ length: 10 }, (_, i) => `failure ${i}`))
})

test('a failure while reporting neither escapes nor reports itself', () => {
  // The inner report arrives while the outer one is running and is ignored. The throw is swallowed
  // and the flag reset, so "second" still gets through: two calls in all.
  const transport = vi.fn(() => {
    report({ kind: 'uncaught_error', error: 'the transport broke' })
    throw new Error('offline')
  })
  const { report } = startReporter(transport)
  report({ kind: 'uncaught_error', error: 'first' })
  report({ kind: 'uncaught_error', error: 'second' })
  expect(transport).toHaveBeenCalledTimes(2)
})

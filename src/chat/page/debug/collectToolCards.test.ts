/*
 * Gives collectToolCards one drawn message with a mix of live cards and stored tool calls, then
 * checks which ids land below it, which stand apart and which vanish.
 */
import { expect, test } from 'vitest'
import { collectToolCards } from './collectToolCards.ts'

const message = { id: 'run:0', role: 'avatar' as const, text: '答', createdAt: 0, runId: 'run' }
const card = (id: string, more: object = {}) => ({ id, kind: 'tool', status: 'done' as const, ...more })

test('tools stand below their message, those without one apart', () => {
  const { byMessage, orphans } = collectToolCards(
    {
      inlineCards: [
        card('of-run', { runId: 'run' }),
        card('lost', { runId: 'other' }),
        card('job'),
        card('chart', { kind: 'bazi' }),
      ],
      pendingAsyncJobs: { job: { kind: 'hepan', startedAt: 0 } },
      historyToolUses: {
        told: { name: 'memory.search', messageId: 'run:0' },
        old: { name: 'memory.search', messageId: 'gone' },
        asked: { name: 'ask_input', messageId: 'run:0' },
      },
      historyToolResults: {
        told: { content: '{"status":"ok"}', isError: false },
        old: { content: '', isError: false },
        asked: { content: '', isError: false },
      },
    },
    [message],
  )
  // The live card matches by run and the stored one by message id, live first. `job` is still
  // pending, `chart` has an excluded kind and `asked` is an input request.
  expect(byMessage.get('run:0')?.map(({ id }) => id)).toEqual(['of-run', 'told'])
  // A live card of an unknown run is kept apart, but `old`, a stored call whose message isn't
  // drawn, is dropped.
  expect(orphans.map(({ id }) => id)).toEqual(['lost'])
})

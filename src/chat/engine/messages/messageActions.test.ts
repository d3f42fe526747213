/*
 * Checks which message gets the inline action row, how wide a report's menu becomes and how rows
 * are reordered around cards. The slot cases vary one plain avatar row, so each expectation comes
 * down to the flags that differ from it.
 */
import { expect, test } from 'vitest'
import { inlineActionSlot, reportMenuActions, reportMenuWidth } from './messageActions.ts'
import { moveTextAboveCardRows } from './moveTextAboveCardRows.ts'

const row = { id: 'm', role: 'avatar' as const, hasVisibleCard: false, hasVisibleText: true }

// The optional call on the result turns null into undefined, which is why cases without a slot
// expect undefined.
test.each([
  { name: 'a finished answer has the row', rows: [row], slot: 'row' },
  {
    name: 'its place is kept while he writes',
    rows: [{ ...row, streaming: true, hasVisibleText: false }],
    slot: 'reserve',
  },
  { name: 'and while the last words appear', rows: [{ ...row, revealing: true }], slot: 'reserve' },
  { name: 'a card takes its place', rows: [{ ...row, hasVisibleCard: true }], slot: undefined },
  { name: 'ritual words have none', rows: [{ ...row, id: 'liuyao-leadin-1' }], slot: undefined },
  {
    name: 'only the newest answer counts',
    rows: [row, { ...row, id: 'n', hasVisibleText: false }],
    slot: undefined,
  },
  {
    name: 'a later question of the user does not',
    rows: [row, { ...row, id: 'n', role: 'user' as const }],
    slot: 'row',
  },
])('$name', ({ rows, slot }) => {
  expect(inlineActionSlot(rows)?.slot).toBe(slot)
})

test('the menu of a report is as wide as its actions', () => {
  const width = (quotable: boolean, locked: boolean) =>
    reportMenuWidth(reportMenuActions({ quotable, locked }))
  // With all three actions: 78 + 23 + 2 × 32 = 165. A locked report keeps the quote alone, 78;
  // without a quote the default of 100 applies.
  expect([width(true, false), width(true, true), width(false, false)]).toEqual([165, 78, 100])
})

test.each(['turnId', 'runId'])('words move above the card of their own %s only', turn => {
  const message = (id: string, turnId?: string) => ({
    id,
    [turn]: turnId,
    role: 'avatar' as const,
    text: '好',
    createdAt: 1,
  })
  // card1 and a share t1 and swap. card2 and b differ, so they stay. card3 and c name no turn or
  // run at all, which counts as a match, so they swap too.
  const messages = [
    message('card1', 't1'),
    message('a', 't1'),
    message('card2', 't2'),
    message('b', 't3'),
    message('card3'),
    message('c'),
  ]
  const rows = messages.map(({ id }) => id)
  expect(moveTextAboveCardRows(messages, rows, id => id.startsWith('card'))).toEqual([
    'a',
    'card1',
    'card2',
    'b',
    'c',
    'card3',
  ])
})

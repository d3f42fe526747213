/*
 * Pins down the small markup that the legal texts use, by comparing short inputs with the blocks
 * they must yield.
 */
import { expect, test } from 'vitest'
import { parseLegalDocument } from './parseLegalDocument.ts'

test('titles, paragraphs and tables become blocks', () => {
  // The spaces after the title and before the table are there on purpose, as both must be ignored.
  // The header's first cell, "k", appears nowhere in the result.
  const text = ['## A ', 'one', 'two', '', '  | k | x | y |', '| --- | :---: | ---: |', '| s | 1 | 2 |'].join(
    '\n',
  )
  expect(parseLegalDocument(text)).toEqual([
    { kind: 'title', text: 'A' },
    { kind: 'para', text: 'one\ntwo' },
    { kind: 'cards', labels: ['x', 'y'], cards: [{ scene: 's', cells: ['1', '2'] }] },
  ])
})

// An empty cell stays as '', so that cells keep their place under the labels.
test.each([
  { name: 'a table without rows is dropped', text: '| a | b |\n| --- | --- |', blocks: [] },
  {
    name: 'an empty table line separates nothing',
    text: '| a | b |\n|\n| 1 | |',
    blocks: [{ kind: 'cards', labels: ['b'], cards: [{ scene: '1', cells: [''] }] }],
  },
  {
    name: 'other marks are text',
    text: '##A\n### B\n- **c**',
    blocks: [{ kind: 'para', text: '##A\n### B\n- **c**' }],
  },
  {
    name: 'a title ends the paragraph before it',
    text: 'a\n## B',
    blocks: [
      { kind: 'para', text: 'a' },
      { kind: 'title', text: 'B' },
    ],
  },
])('$name', ({ text, blocks }) => {
  expect(parseLegalDocument(text)).toEqual(blocks)
})

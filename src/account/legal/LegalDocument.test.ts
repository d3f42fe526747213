/*
 * Guards the legal texts against lost or damaged parts by parsing each one and comparing its shape
 * with known counts. A deliberate change to a document's sections or table rows has to be entered
 * here too.
 */
import { expect, test } from 'vitest'
import type { LegalDocKey } from '@/shared/legalDocs.ts'
import { legalDocumentBlocks } from './LegalDocument.tsx'

test.each<[LegalDocKey, { sections: number; tableRows: number[] }]>([
  ['user', { sections: 19, tableRows: [] }],
  ['privacy', { sections: 10, tableRows: [8] }],
  ['paid', { sections: 10, tableRows: [] }],
  ['invite', { sections: 9, tableRows: [] }],
  ['child', { sections: 9, tableRows: [5] }],
])('the document "%s" is complete: %j', (key, { sections, tableRows }) => {
  const blocks = legalDocumentBlocks(key)
  // parseInt reads the number a title starts with, so "3. Scope" gives 3. A missing, repeated or
  // unnumbered section breaks the sequence.
  const numbers = blocks.flatMap(block => (block.kind === 'title' ? Number.parseInt(block.text, 10) : []))
  expect(numbers).toEqual(Array.from({ length: sections }, (_, index) => index + 1))

  const tables = blocks.flatMap(block => (block.kind === 'cards' ? [block] : []))
  expect(tables.map(({ cards }) => cards.length)).toEqual(tableRows)
  for (const { labels, cards } of tables)
    expect(cards.every(({ cells }) => cells.length === labels.length && cells.every(Boolean))).toBe(true)
})

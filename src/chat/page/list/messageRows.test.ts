/*
 * Checks which messages `messageRowBlocks` draws, in what order and with which flags. The tests
 * build short records, send them through `rowsOf` and look at the live rows only. The ids `report`
 * and `hidden` matter, because `CARDS` hangs its cards on messages by id.
 */
import { expect, test } from 'vitest'
import type { ChatRole } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { GUIDE_CLOSING_TEXT } from '@/shared/chat/guideLines.ts'
import { EMPTY_HISTORY_BATCH_MARKS } from '../controller/history/messageWindow.ts'
import { messageRowBlocks } from './messageRows.ts'

/**
 * One `createdAt` for all, so only the first row begins with the time. A report that has the time
 * can't move below the words, so the test of the order puts a question first.
 */
const message = (id: string, role: ChatRole, text = id) => ({ id, role, text, createdAt: 0, turnId: 'turn' })
const CARDS = {
  report: [{ id: 'r', kind: 'hepan', payload: { reportOpenKey: { artifactId: 'a' } } }],
  hidden: [{ id: 'h', kind: 'mingshu', payload: { deliverable: {} } }],
}

/**
 * Nobody types and no history is marked, so all rows are expected in `live`.
 */
function rowsOf(...messages: ReturnType<typeof message>[]) {
  return messageRowBlocks(messages, [], EMPTY_HISTORY_BATCH_MARKS, CARDS).live
}

test('a message is drawn for its words or for a card that shows something', () => {
  const rows = rowsOf(message('q', 'user'), message('hidden', 'avatar', ''), message('report', 'avatar', ''))
  expect(rows.map(row => row.message.id)).toEqual(['q', 'report'])
})

test('the words of a turn stand above its report, unless it came with words of its own', () => {
  const talk = (reportText: string) =>
    rowsOf(message('q', 'user'), message('report', 'avatar', reportText), message('words', 'avatar'))
  expect(talk('').map(row => row.message.id)).toEqual(['q', 'words', 'report'])
  expect(talk('写好了').map(row => row.message.id)).toEqual(['q', 'report', 'words'])
})

test('what to do with a report is offered until the user writes again', () => {
  const talk = [message('q', 'user'), message('report', 'avatar'), message('words', 'avatar')]
  const hostOf = (...messages: typeof talk) => rowsOf(...messages).find(row => row.isFollowupHost)?.message.id
  expect(hostOf(...talk)).toBe('report')
  expect(hostOf(...talk, message('more', 'user'))).toBeUndefined()
  // The newest message is the avatar's again, but the search back from the end meets the user's
  // `more` before the report.
  expect(hostOf(...talk, message('more', 'user'), message('answer', 'avatar'))).toBeUndefined()
})

test('the last line of the guided first chat stands with the report that it follows', () => {
  const line = message('line', 'avatar', GUIDE_CLOSING_TEXT)
  const [row, ...others] = rowsOf(message('report', 'avatar', '写好了'), line)
  expect([row?.message.id, row?.closing, row?.isClosingLast, others]).toEqual(['report', line, true, []])
  // Without a report right before it, the closing line is a row of its own.
  expect(rowsOf(message('words', 'avatar'), line).map(row => row.message.id)).toEqual(['words', 'line'])
})

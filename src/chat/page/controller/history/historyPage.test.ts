/*
 * Checks the readers of a history page on small pages built newest first. `message` uses the id as
 * the text, and `pageOf` makes the messages page 2 of a longer history, so a test states only the
 * fields it is about.
 */
import { expect, test } from 'vitest'
import type { MessagePage, ServerMessage } from '@/api/conversationEndpoints.ts'
import {
  feedbackScoresOf,
  hasMoreHistory,
  historyRecordsOfPage,
  messageImagesOf,
  resonanceEligibleIdsOf,
} from './historyPage.ts'

const message = (id: string, senderId: string, fields: Partial<ServerMessage> = {}): ServerMessage => ({
  id,
  senderId,
  createdAt: '2026-03-01T02:00:00Z',
  content: [{ type: 'text', text: id }],
  ...fields,
})
const pageOf = (...data: ServerMessage[]): MessagePage => ({ data, page: 2, limit: 50, total: 101 })

test('a page becomes messages, the oldest first, each said by the right one', () => {
  const picture = { type: 'file', file_id: 'f', name: 'a.png', size: 1, mime_type: 'image/png' } as const
  const page = pageOf(
    message('d', 'system'),
    message('c', 'system', {
      metadata: {
        source: 'detection-gap-sweep-intervention',
        referrals: [{ type: 'hotline', label: '援助', contact: '12356' }, { type: 'site' }],
      },
    }),
    message('b', 'master', { metadata: { runId: 'run-1' }, displayAt: '2026-03-01T02:00:01Z' }),
    message('a', 'someone', { content: [picture, { type: 'text', text: '看看' }] }),
  )
  // `toMatchObject` lets objects carry further fields but compares array lengths, so the single
  // referral shows that the `site` entry, which has no label or contact, was dropped.
  expect(historyRecordsOfPage(page, 'master')).toMatchObject([
    { role: 'user', text: '[图片: a.png]\n看看' },
    { role: 'avatar', runId: 'run-1', createdAt: Date.parse('2026-03-01T02:00:01Z') },
    { role: 'system', intervention: { kind: 'crisis', message: 'c', referrals: [{ contact: '12356' }] } },
    { role: 'system', text: 'd' },
  ])
  expect(messageImagesOf(page)).toEqual({ a: [{ fileId: 'f', mimeType: 'image/png', name: 'a.png' }] })
})

test('only whole scores from one to five count', () => {
  const scored = (id: string, resonanceScore: unknown) =>
    message(id, 'master', {
      metadata: { feedback: { resonanceScore }, resonanceEligible: resonanceScore === 5 },
    })
  // 6 is out of range, '5' is a string and 2.5 lies between two scores, so only `a` gets an entry.
  const page = pageOf(scored('a', 5), scored('b', 6), scored('c', '5'), scored('d', 2.5))
  expect(feedbackScoresOf(page)).toEqual({ a: 5 })
  expect(resonanceEligibleIdsOf(page)).toEqual(['a'])
})

test('there is more while pages are left', () => {
  // Two pages of 50 cover 100 messages: with a total of 101 one is left, with 100 none.
  expect(hasMoreHistory(pageOf())).toBe(true)
  expect(hasMoreHistory({ ...pageOf(), total: 100 })).toBe(false)
})

/*
 * Runs the earnings loader against a fake client that hands out prepared pages, and checks what
 * survives a failure and where paging stops.
 */
import { expect, test, vi } from 'vitest'
import type { quietApiClient } from '@/api/apiClient.ts'
import type { ReferralEarnings } from '@/api/inviteEndpoints.ts'
import { loadAllReferralEarnings } from './loadReferralEarnings.ts'

/**
 * Amounts are given as text, as the loader has to turn them into numbers. The default cursor
 * promises a further page.
 */
const page = (
  total: string,
  createdAt: string[],
  nextCursor: string | null = 'further',
): ReferralEarnings => ({
  totalCredits: total,
  successfulInviteCount: 2,
  items: createdAt.map(time => ({ createdAt: time, credits: '20' })),
  nextCursor,
})

function load(...answers: (ReferralEarnings | Error)[]) {
  const getReferralEarnings = vi.fn(async () => {
    // The last answer is kept and repeated, so a single page with a cursor acts as a server
    // without end.
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (answer instanceof Error) throw answer
    return answer
  })
  const client = { getReferralEarnings } as unknown as typeof quietApiClient
  return { earnings: loadAllReferralEarnings(client), getReferralEarnings }
}

test('what was loaded stays when a later page fails; without the first there is nothing', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { earnings, getReferralEarnings } = load(
    page('100', ['2026-03-01T17:30:00Z']),
    page('120', ['someday, I think']),
    new Error('offline'),
  )
  // The total is that of the latest page, 120, not the sum of 220. 17:30 UTC is 01:30 the next day
  // in China, hence 2 March. A time that can't be read is cut to its first ten characters.
  await expect(earnings).resolves.toEqual({
    totalCredits: 120,
    invitedCount: 2,
    items: [
      { date: '2026-03-02', credits: 20 },
      { date: 'someday, I', credits: 20 },
    ],
  })
  expect(getReferralEarnings).toHaveBeenNthCalledWith(2, { limit: 50, cursor: 'further' })
  expect(warn).toHaveBeenCalledOnce()
  await expect(load(new Error('offline')).earnings).rejects.toThrow('offline')
})

test('a server that always knows more is asked 50 times', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { earnings, getReferralEarnings } = load(page('9', ['2026-03-01T00:00:00Z']))
  // One row a page over 50 pages makes 50 rows.
  expect((await earnings).items).toHaveLength(50)
  expect(getReferralEarnings).toHaveBeenCalledTimes(50)
})

/*
 * Checks how questions about a report are gathered, turned into one chat message and kept between
 * visits. The first two tests use pure functions; the last one works on the module-wide maps of
 * drafts and report sources and on the session store, so its steps build on each other and their
 * order matters.
 */
import { expect, test } from 'vitest'
import { logoutReset } from '@/state/logout.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { addFollowup, buildFollowupAsk, removeFollowupAt } from './followupBasket.ts'
import { clearFollowupDraft, loadFollowupDraft, storeFollowupDraft } from './followupDrafts.ts'
import { rememberReportSource, reportSourceFor } from './reportSources.ts'

test('the basket takes three questions and no blank ones', () => {
  // The blank entry trims to nothing and is skipped, ' 三 ' is stored trimmed, and '四' meets a
  // basket of three and is dropped.
  const full = ['一', ' ', '二', ' 三 ', '四'].reduce<string[]>(addFollowup, [])
  expect(full).toEqual(['一', '二', '三'])
  // No entry has index 7, so the filter keeps all three.
  expect(removeFollowupAt(full, 7)).toEqual(full)
  expect(removeFollowupAt(full, 1)).toEqual(['一', '三'])
})

test('questions are asked together with the report and what is still being typed', () => {
  const report = { skillId: 'skill.bazi', artifactId: 'a', name: '生辰报告' } as const
  expect(buildFollowupAsk(report, ['一'], ' 二 ')).toMatchObject({
    quote: { kind: 'report', report: { id: 'a' } },
    prefill: '关于这份报告，我想问：\n1. 一\n2. 二',
  })
  // A single question goes out bare, without heading or number.
  expect(buildFollowupAsk(report, [], '二').prefill).toBe('二')
})

test('drafts and sources are kept by report until they are used; drafts outlive the login, for their author', () => {
  const signIn = (humanId: string) => useSessionStore.getState().setSession(humanId, 'token', 'refresh')
  signIn('anna')
  storeFollowupDraft('a', ['一'], '')
  expect(loadFollowupDraft('a')).toEqual({ basket: ['一'], draft: '' })
  clearFollowupDraft('a')
  // An empty basket alone would clear the entry; the half-typed draft keeps it.
  storeFollowupDraft('b', [], '半句')
  rememberReportSource('a', { spaceId: 's', conversationId: 'c' })
  // Without a conversation id nothing is remembered.
  rememberReportSource('b', { spaceId: 's' })
  rememberReportSource('b', undefined)
  expect([loadFollowupDraft('a').basket, reportSourceFor('a')?.conversationId, reportSourceFor('b')]).toEqual(
    [[], 'c', undefined],
  )
  logoutReset()
  expect([loadFollowupDraft('b').draft, reportSourceFor('a')]).toEqual(['', undefined])
  signIn('ben')
  // The key holds the person's id, so ben misses anna's entry, which is still in the map.
  expect(loadFollowupDraft('b').draft).toBe('')
  signIn('anna')
  expect(loadFollowupDraft('b').draft).toBe('半句')
})

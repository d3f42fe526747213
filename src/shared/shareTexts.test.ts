/*
 * Follows a shared link from its parameters to the login and back, then checks the titles and the
 * question shown with a report.
 */
import { expect, test } from 'vitest'
import {
  liuyaoQuestionOf,
  matchReportTitle,
  sharedReportLoginTarget,
  sharedReportTitle,
  sharedReportTokenParam,
  sharedReportViewParam,
} from './shareTexts.ts'

test('the token of a shared report is read from either parameter', () => {
  expect(sharedReportTokenParam({ t: ' a%2Fb ' })).toBe('a/b')
  // A repeated parameter counts by its first entry; that one is empty here, so `token` steps in.
  expect(sharedReportTokenParam({ t: ['', 'x'], token: 'y' })).toBe('y')
  // A broken escape is kept as typed instead of throwing.
  expect(sharedReportTokenParam({ t: '100%' })).toBe('100%')
  expect(sharedReportTokenParam({})).toBe('')
  expect(sharedReportViewParam({ view: 'lite' })).toBe('lite')
  expect(sharedReportViewParam({ view: 'full' })).toBeUndefined()
})

test('the login leads back to the shared report', () => {
  // The token is plain in shareToken but encoded inside the redirect, which is a URL of its own.
  expect(sharedReportLoginTarget('a/b', 'lite')).toEqual({
    path: '/pages/login/index',
    params: { shareToken: 'a/b', redirect: '/pages/shared-report/index?t=a%2Fb&view=lite' },
  })
})

// 'full_NAME' matches 'name' once in lower case. 'bazi-hepan' holds two words, and hepan is looked
// for first.
test.each([
  ['skill.liuyao', '解象报告'],
  ['skill.guanxiang', '观相报告'],
  ['full_NAME', '解名报告'],
  ['bazi-hepan', '合盘报告'],
  ['other', '报告'],
])('a report of %s is titled %s', (skill, title) => {
  expect(matchReportTitle(skill)).toBe(title)
  // A blank label counts as none.
  expect(sharedReportTitle(skill, ' ')).toBe(`朋友分享的${title}`)
})

test('only a hexagram has a question', () => {
  expect(liuyaoQuestionOf('skill.liuyao', { question: ' 去不去？ ' })).toBe('去不去？')
  expect(liuyaoQuestionOf('skill.bazi', { question: '去不去？' })).toBeNull()
})

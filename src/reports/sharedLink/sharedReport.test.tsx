import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SharedReportFull, SharedReportPreview } from '@/api/reportEndpoints.ts'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { SHARED_REPORT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { collectBodyStrings } from './collectBodyStrings.ts'
import SharedReportPage from './SharedReportPage.tsx'

const preview: SharedReportPreview = {
  skill: 'skill.hepan',
  shareLabel: '',
  chart: {},
  preview: '只有开头',
  hasMore: true,
}
const full: SharedReportFull = { ...preview, skill: 'skill.new', body: { kind: 'new', texts: ['全文在此'] } }

beforeEach(() => {
  useSessionStore.getState().clear()
  pageStack.start({
    routes: [{ path: SHARED_REPORT_PAGE_PATH, title: '', load: async () => ({ default: SharedReportPage }) }],
    notFound: () => SHARED_REPORT_PAGE_PATH,
  })
})
afterEach(cleanup)

function open(query: string) {
  act(() => pageStack.replace(SHARED_REPORT_PAGE_PATH + query))
  render(<PageStackView />)
}

test('whoever signs in gets all of it, and no late answer to the visitor takes it away', async () => {
  let answer = (_: SharedReportPreview) => {}
  vi.spyOn(quietApiClient, 'getSharedReportPreview').mockReturnValue(
    new Promise(resolve => (answer = resolve)),
  )
  vi.spyOn(quietApiClient, 'getSharedReportFull').mockResolvedValue(full)
  open('?token=a%2Fb')
  await vi.waitFor(() => expect(quietApiClient.getSharedReportPreview).toHaveBeenCalledWith('a/b'))
  act(() => useSessionStore.getState().setSession('h', 't', 'r'))
  await screen.findByText('全文在此')
  await act(async () => answer(preview))
  expect(screen.queryByText('只有开头')).toBeNull()
  expect(screen.queryByText('注册看全文')).toBeNull()
})

test('a link that is gone says so; after any other failure it can be tried again', async () => {
  const ask = vi.spyOn(quietApiClient, 'getSharedReportPreview').mockResolvedValue(preview)
  open('')
  await screen.findByText('分享链接已失效')
  expect(ask).not.toHaveBeenCalled()

  cleanup()
  ask.mockRejectedValueOnce(new HttpError('http', '', { status: 410 }))
  open('?t=gone')
  await screen.findByText('分享链接已失效')

  cleanup()
  ask.mockRejectedValueOnce(new HttpError('timeout', ''))
  open('?t=slow')
  const retry = await screen.findByText('重试')
  act(() => retry.click())
  await screen.findByText('只有开头')
})

test.each([
  { answer: { preview: '只有开头' }, text: '只有开头' },
  { answer: null, text: '…' },
])('an answer that lacks parts leaves the page open: $answer', async ({ answer, text }) => {
  vi.spyOn(quietApiClient, 'getSharedReportPreview').mockResolvedValue(answer as SharedReportPreview)
  open('?t=bare')
  await screen.findByText(text)
  await screen.findByText('朋友分享的报告')
})

test('the texts of an unknown report come in their order, without what is meant for programs', () => {
  const body = { b: [' 一 ', 2, null, { stage: 'during', note: '二' }], 1: '零', a: ['', 'The end'] }
  expect(collectBodyStrings(body)).toEqual(['零', '一', '二', 'The end'])
  expect(collectBodyStrings(body, 2)).toEqual(['零', '一'])
})

/*
 * Opens the report page through the real page stack while spies stand in for the API client, and
 * checks when a report is ordered, awaited, looked up or ordered again. The usual proof is the
 * page's query: once a report with an id has been written or found, artifactId replaces subjectId
 * there. The requests under way and the stored writing mark live outside the component, so a test
 * that leaves a report unfinished uses a subjectId of its own.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { MingshuReportAnswer, ReportArtifact } from '@/api/reportEndpoints.ts'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { clock } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { HOME_PAGE_PATH, MINGSHU_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ReportPage } from '@/shared/reports/parseReportPage.ts'
import { logoutReset } from '@/state/logout.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { sampleMingshuReport as sample } from '../sample/sampleMingshuReport.ts'
import MingshuReportPage from './MingshuReportPage.tsx'
import { keepWritingMark } from './writingMark.ts'

const { richChart, report, generatedAt } = sample
/**
 * Carries no id, so the page shows it under the address it has; tests that expect the address to
 * change add an artifactId.
 */
const written: MingshuReportAnswer = { richChart, report, generatedAt }
const artifact = {
  artifactId: 'new',
  locked: false,
  generatedAt,
  recomputed: richChart,
  body: { body: report },
  safety: {},
} as ReportArtifact

let generate: MockInstance<typeof quietApiClient.generateMingshuReport>
let listArtifacts: MockInstance<typeof quietApiClient.listSubjectArtifacts>

/**
 * Only an active entry gets the id 'new', so ending at 'new' proves that a superseded one was
 * passed over. The current time puts each entry within the span that findWritten accepts.
 */
const listOf = (...statuses: string[]) => {
  const report = { skillName: 'skill.bazi', generatedAt: new Date().toISOString() }
  const items = statuses.map(status => ({
    ...report,
    status,
    artifactId: status === 'active' ? 'new' : 'old',
  }))
  return { items, total: items.length } as ReportPage
}

/**
 * Waits 20 real milliseconds inside act, so that pending promises and the renders they cause are
 * through. That is shorter than the 100 ms which writeReport waits before it passes on a failure,
 * so tests of failures wait for the text instead.
 */
const settled = () => act(() => new Promise<void>(resolve => setTimeout(resolve, 20)))
async function open(url: string) {
  act(() => pageStack.push(url))
  await settled()
}

beforeEach(async () => {
  generate = vi.spyOn(quietApiClient, 'generateMingshuReport')
  listArtifacts = vi.spyOn(quietApiClient, 'listSubjectArtifacts')
  vi.spyOn(quietApiClient, 'getSkillArtifact').mockResolvedValue(artifact)
  useSessionStore.setState({ token: 't', humanId: 'h' })
  pageStack.start({
    routes: [
      { path: HOME_PAGE_PATH, title: '', load: async () => ({ default: () => null }) },
      { path: MINGSHU_PAGE_PATH, title: '', load: async () => ({ default: MingshuReportPage }) },
    ],
    notFound: () => HOME_PAGE_PATH,
  })
  // Home lies at the bottom of the stack, so that back() has a page to return to and the report
  // page really leaves the stack.
  act(() => pageStack.reLaunch(HOME_PAGE_PATH))
  render(<PageStackView />)
  await settled()
})
afterEach(cleanup)

test('without any id the sample stands', async () => {
  await open(MINGSHU_PAGE_PATH)
  await screen.findByText('命主')
})

test('a person who comes back while the report is being written waits for the same one', async () => {
  let answer = (_: MingshuReportAnswer) => {}
  // The promise runs its callback at once, so answer is already the real resolve when the page
  // asks, and the test decides when the server is done.
  generate.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const address = `${MINGSHU_PAGE_PATH}?subjectId=s&conversationId=c&name=${encodeURIComponent('小满')}`
  await open(address)
  act(() => pageStack.back())
  await settled()
  await open(address)
  await screen.findByText('预计还需约 120 秒')

  // Both ids are given, but the address takes reportId only where artifactId is missing. The
  // subjectId goes as well, so a reload reads the artifact instead of ordering a report.
  answer({ ...written, artifactId: 'new', reportId: 'r' })
  await settled()
  expect(generate).toHaveBeenCalledTimes(1)
  expect(generate).toHaveBeenCalledWith({ subjectId: 's', conversationId: 'c' })
  await vi.waitFor(() =>
    expect(pageStack.top()?.query).toEqual({ artifactId: 'new', conversationId: 'c', name: '小满' }),
  )
  await screen.findByText('小满')
})

test('a report that was written while nobody waited is there for the next visit', async () => {
  let answer = (_: MingshuReportAnswer) => {}
  generate.mockReturnValue(new Promise(resolve => (answer = resolve)))
  await open(`${MINGSHU_PAGE_PATH}?subjectId=away`)
  act(() => pageStack.back())
  // No report page is on the stack now, so load stops before it forgets the report. The settled
  // promise stays in the map, and the next visit takes its result without a second order.
  answer({ ...written, artifactId: 'new' })
  await settled()
  await open(`${MINGSHU_PAGE_PATH}?subjectId=away`)
  expect(generate).toHaveBeenCalledTimes(1)
  await vi.waitFor(() => expect(pageStack.top()?.query).toEqual({ artifactId: 'new' }))
})

test('a report without an id is shown as it came', async () => {
  generate.mockResolvedValue(written)
  await open(`${MINGSHU_PAGE_PATH}?subjectId=s`)
  await screen.findByText('命主')
  await vi.waitFor(() => expect(pageStack.top()?.query).toEqual({ subjectId: 's' }))
})

test('after a lost answer the server is asked for the report before it writes another', async () => {
  // A timeout counts as a lost answer however soon it comes, so the writing mark is kept and the
  // retry looks through the artifacts first.
  generate.mockRejectedValueOnce(new HttpError('timeout', ''))
  await open(`${MINGSHU_PAGE_PATH}?subjectId=lost`)
  await screen.findByText('请求超时，')

  // The superseded entry stands first, so taking simply the first item would lead to 'old'.
  listArtifacts.mockResolvedValueOnce(listOf('superseded', 'active'))
  fireEvent.click(screen.getByText('重试'))
  expect(generate).toHaveBeenCalledTimes(1)
  await vi.waitFor(() => expect(pageStack.top()?.query).toEqual({ artifactId: 'new' }))
})

test('a request that failed at once never arrived: the next one is sent without a look', async () => {
  // This fails well within ARRIVAL_MS, one second, so the request counts as never arrived: the
  // mark is removed and the retry finds nothing to look for.
  generate.mockRejectedValueOnce(new HttpError('network', ''))
  await open(`${MINGSHU_PAGE_PATH}?subjectId=offline`)
  await screen.findByText('网络连接异常，')
  generate.mockResolvedValueOnce({ ...written, artifactId: 'new' })
  fireEvent.click(screen.getByText('重试'))
  await vi.waitFor(() => expect(pageStack.top()?.query).toEqual({ artifactId: 'new' }))
  expect(listArtifacts).not.toHaveBeenCalled()
})

// One second on either side of GENERATE_TIMEOUT_MS: at 179 s the server may still be writing, so
// the page keeps looking; at 181 s the empty list is final and a new report is ordered.
test.each([
  { startedSecondsAgo: 179, written: 0 },
  { startedSecondsAgo: 181, written: 1 },
])(
  'a report that was ordered $startedSecondsAgo s ago is ordered again: $written',
  async ({ startedSecondsAgo, written: expected }) => {
    generate.mockReturnValue(new Promise(() => {}))
    listArtifacts.mockResolvedValue(listOf())
    const key = `${startedSecondsAgo}`
    // The key must equal what keyOf builds, subject and intent with a space between; without an
    // intent it ends in that space. A key that differs would be read as no mark at all.
    await keepWritingMark({ key: `${key} `, startedAtMs: Date.now() - startedSecondsAgo * 1000 })
    await open(`${MINGSHU_PAGE_PATH}?subjectId=${key}`)
    expect(generate).toHaveBeenCalledTimes(expected)
  },
)

test('a reload while the report is being written waits for it', async () => {
  // Tasks given to clock.after run in a microtask instead of after their delay, because the second
  // look should follow without the usual four seconds between looks.
  vi.spyOn(clock, 'after').mockImplementation((_, task) => {
    queueMicrotask(task)
    return () => {}
  })
  await keepWritingMark({ key: 'reloaded ', startedAtMs: Date.now() - 1000 })
  // The first look finds nothing, the second finds the finished report.
  listArtifacts.mockResolvedValueOnce(listOf()).mockResolvedValueOnce(listOf('active'))
  await open(`${MINGSHU_PAGE_PATH}?subjectId=reloaded`)
  expect(generate).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(pageStack.top()?.query).toEqual({ artifactId: 'new' }))
})

test('a login that ends while the report is being written leaves it to the same person', async () => {
  generate.mockReturnValue(new Promise(() => {}))
  const address = `${MINGSHU_PAGE_PATH}?subjectId=interrupted`
  await open(address)
  act(() => {
    pageStack.reLaunch(HOME_PAGE_PATH)
    // The reset empties the map of requests, so the next visit can't join the promise still
    // pending. Only the stored mark, which an unanswered request leaves in place, tells it to look
    // before ordering.
    logoutReset()
    useSessionStore.getState().setSession('h', 't2', 'r2')
  })
  listArtifacts.mockResolvedValueOnce(listOf('active'))
  await open(address)
  await vi.waitFor(() => expect(pageStack.top()?.query).toEqual({ artifactId: 'new' }))
  expect(generate).toHaveBeenCalledTimes(1)
})

test('what the server refuses to write is told, and tried again on request', async () => {
  // A 500 is an answer, not a lost one, so the mark is removed and the retry orders at once. The
  // message in the body is what the person reads.
  generate.mockRejectedValueOnce(new HttpError('http', '', { status: 500, body: { message: '笔墨未备' } }))
  await open(`${MINGSHU_PAGE_PATH}?subjectId=refused`)
  await screen.findByText('笔墨未备')
  generate.mockResolvedValueOnce({ ...written, artifactId: 'new' })
  fireEvent.click(screen.getByText('重试'))
  expect(listArtifacts).not.toHaveBeenCalled()
  await screen.findByText('命主')
})

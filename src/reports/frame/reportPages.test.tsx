/*
 * Runs `useReport` and `ReportFrame` together on the real page stack, from an address to the text
 * on the screen, with the API call for the artifact replaced. A test queues its answers, opens an
 * address, which also waits for the page to settle, and then looks at what is shown. Answers have
 * to be queued before that, because the page loads while it opens. Stack and chat store are shared
 * by the tests, so the stack is started anew for each.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { CHAT_PAGE_PATH, GUASHU_PAGE_PATH, ZESHI_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ReportFrame } from './ReportFrame.tsx'
import type { ReportKind } from './ReportKind.ts'
import { useReport } from './useReport.ts'

const plainKind: ReportKind<string> = {
  skillId: 'skill.liuyao',
  loadingText: '展开中…',
  failureText: '加载失败',
  withoutId: { text: '缺少标识', button: 'retry' },
  // The message thrown here is what the reader sees for an answer without a text, whereas a null
  // answer gives `failureText`.
  read({ body }) {
    if (typeof body !== 'string') throw new Error('数据不完整')
    return body
  },
}

function Page({ kind }: { kind: ReportKind<string> }) {
  // An address without an id yields an empty string, which is the case that `withoutId` answers.
  const { artifactId = '' } = usePageQuery()
  const report = useReport(kind, artifactId)
  return (
    <ReportFrame kind={kind} report={report} artifactId={artifactId}>
      {text => (
        <>
          <p>{text}</p>
          <button type="button" onClick={report.reload}>
            再读
          </button>
        </>
      )}
    </ReportFrame>
  )
}

/**
 * The two report routes differ in `staysWhileLoading` and `offersChat`, so the same steps on both
 * show what these options change. The chat route has no kind and renders nothing.
 */
const routes = [
  { path: GUASHU_PAGE_PATH, kind: plainKind },
  { path: ZESHI_PAGE_PATH, kind: { ...plainKind, staysWhileLoading: true, offersChat: true } },
  { path: CHAT_PAGE_PATH },
].map(({ path, kind }) => ({
  path,
  title: '报告',
  load: async () => ({ default: () => kind && <Page kind={kind} /> }),
}))

let getSkillArtifact: MockInstance<typeof quietApiClient.getSkillArtifact>
const source = { spaceId: 's', conversationId: 'c', agentInstanceId: 'a' }
/**
 * Serves one call; several answers are used up in the order they were queued.
 */
const answer = (fields: object) => getSkillArtifact.mockResolvedValueOnce(fields as ReportArtifact)
/**
 * The timer fires after the promise callbacks that are already waiting, so the page's module and
 * the mocked answer get through first, and `act` applies the state changes they cause.
 */
const settled = () => act(() => new Promise<void>(resolve => setTimeout(resolve)))

async function open(url: string) {
  // Replaces the top page instead of adding one, so the report stands alone on the stack, as the
  // test of the way back needs it.
  act(() => pageStack.replace(url))
  await settled()
}

beforeEach(() => {
  getSkillArtifact = vi.spyOn(quietApiClient, 'getSkillArtifact')
  pageStack.start({ routes, notFound: () => CHAT_PAGE_PATH })
  render(<PageStackView />)
})
afterEach(() => {
  // Done while the view is still mounted, so that no report page is left on the stack for the next
  // test.
  act(() => pageStack.replace(CHAT_PAGE_PATH))
  cleanup()
})

test('without an id the page says so and asks for nothing', async () => {
  await open(GUASHU_PAGE_PATH)
  expect(screen.getByText('缺少标识')).toBeTruthy()
  expect(getSkillArtifact).not.toHaveBeenCalled()
})

test('a report that fails to load is loaded again on request', async () => {
  getSkillArtifact.mockResolvedValueOnce(null as never)
  await open(`${GUASHU_PAGE_PATH}?artifactId=empty`)
  expect(screen.getByText('加载失败')).toBeTruthy()
  answer({ artifactId: 'r' })
  await open(`${GUASHU_PAGE_PATH}?artifactId=r`)
  expect(screen.getByText('数据不完整')).toBeTruthy()
  answer({ artifactId: 'r', body: '全文' })
  fireEvent.click(screen.getByText('重试'))
  await settled()
  expect(screen.getByText('全文')).toBeTruthy()
})

// A kind that stays while loading keeps its text through the failed reload, and the error isn't
// shown; the plain kind loses the text and shows the error.
test.each([
  { path: GUASHU_PAGE_PATH, remains: null },
  { path: ZESHI_PAGE_PATH, remains: '全文' },
])('after a failed reload $path shows $remains', async ({ path, remains }) => {
  answer({ artifactId: 'r', body: '全文' })
  await open(`${path}?artifactId=r`)
  getSkillArtifact.mockRejectedValueOnce(new Error('断网'))
  fireEvent.click(screen.getByText('再读'))
  await settled()
  expect(screen.queryByText('全文')?.textContent ?? null).toBe(remains)
  expect(screen.queryByText('断网') === null).toBe(remains !== null)
})

test('a kind may offer the chat where its report cannot be shown', async () => {
  // There is no artifact id, so no report can be shown, and the conversation comes from the
  // address alone.
  await open(`${ZESHI_PAGE_PATH}?conversationId=c`)
  fireEvent.click(screen.getByText('返回聊天'))
  expect(pageStack.top()).toMatchObject({ path: CHAT_PAGE_PATH, query: { conversationId: 'c' } })
})

test('an answer for the report before changes nothing', async () => {
  let answerLate = (_: ReportArtifact) => {}
  getSkillArtifact.mockReturnValueOnce(
    new Promise(resolve => {
      // Keeps the resolver, so that the first answer can be given after the second.
      answerLate = resolve
    }),
  )
  await open(`${GUASHU_PAGE_PATH}?artifactId=old`)
  answer({ artifactId: 'new', body: '新' })
  // Changes the id within the same page. Opening the address anew could mount another page, and
  // the late answer would then have no chance to overwrite the new text.
  act(() => pageStack.rewriteAddress(`${GUASHU_PAGE_PATH}?artifactId=new`, pageStack.top()?.key ?? ''))
  await settled()
  answerLate({ artifactId: 'old', body: '旧' } as unknown as ReportArtifact)
  await settled()
  expect([screen.queryByText('新') !== null, screen.queryByText('旧')]).toEqual([true, null])
})

test('a report that was opened alone leads back to its conversation, quoted there', async () => {
  answer({ artifactId: 'r', body: '全文', source })
  await open(`${GUASHU_PAGE_PATH}?artifactId=r&conversationId=c`)
  fireEvent.click(screen.getByLabelText('返回'))
  // The address named just the conversation; the space and the agent come from the `source` in the
  // loaded report.
  expect(pageStack.top()?.query).toEqual({ spaceId: 's', conversationId: 'c', agentInstanceId: 'a' })
  expect(useChatStore.getState().pendingQuote?.report?.name).toBe('栖岩解象报告')
})

/*
 * Opening the screen submits the session through useGuanxiangSubmission, which puts a revision id
 * into the store. With that id present the status hook is told that there is a task to follow, and
 * its state picks the words shown while waiting. A completed task with an artifact replaces the
 * page by the report. A failed submission or a task that ended otherwise shows an ending, whose
 * buttons try again or reset the store.
 */
import type { ReactNode } from 'react'
import { useReplacePage } from '@/navigation/useReplacePage.ts'
import { GUANXIANG_PHOTO_REJECTED_TEXT } from '@/shared/guanxiang/guanxiangLaunch.ts'
import { GUANXIANG_PAGE_PATH } from '@/shared/pagePaths.ts'
import { isOneOf } from '@/shared/values.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { TERMINAL_TASK_STATES, useGuanxiangTaskStatus } from '@/state/hooks/guanxiangHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GuanxiangWaiting } from '../GuanxiangWaiting.tsx'
import { useGuanxiangSubmission } from './useGuanxiangSubmission.ts'

const GUANXIANG_TASK_STATE_TEXTS: Readonly<Record<string, string>> = {
  queued: '已排队,准备解读…',
  analyzing: '正在端详气色格局…',
  rendering: '正在落笔成文…',
}

/** The photos are handed in and read; then the report takes the place of the page. */
export function GuanxiangGeneratingScreen() {
  const { failure, retry } = useGuanxiangSubmission()
  const spaceId = useGuanxiangCaptureStore(capture => capture.spaceId)
  const sessionId = useGuanxiangCaptureStore(capture => capture.sessionId)
  const isSubmitted = useGuanxiangCaptureStore(capture => capture.submittedRevisionId !== null)
  const { reset } = useGuanxiangCaptureStore.getState()
  const { data: task } = useGuanxiangTaskStatus(spaceId, sessionId, isSubmitted)
  const isCompleted = task?.state === 'completed'
  // The last words stay until the report is there.
  const shownState = isCompleted && task.artifactId ? 'rendering' : task?.state
  // The photos are forgotten with the page: without them the first screen would flash up.
  useReplacePage(
    isCompleted && task.artifactId ? `${GUANXIANG_PAGE_PATH}?artifactId=${task.artifactId}` : null,
  )

  // This comes before the task state, because a submission that failed has no new task to tell
  // about. Starting over is offered in either case, trying again only where it may help.
  if (failure) {
    return (
      <Ending text={failure.text}>
        {failure.canRetry && (
          <Button variant="primary" onClick={retry} data-testid="guanxiang.retry">
            重试
          </Button>
        )}
        <Button variant="secondary" onClick={reset} data-testid="guanxiang.restart">
          重新开始
        </Button>
      </Ending>
    )
  }
  // Completion is kept out whatever the list of terminal states holds: a finished task goes on
  // showing the waiting screen until the page is replaced.
  if (!isCompleted && isOneOf(TERMINAL_TASK_STATES, task?.state)) {
    // Only a final failure over the content of the photos gets the special hint; the other endings
    // just ask for new photos.
    const isRejected = task?.state === 'failed_terminal' && task.rejectedKind === 'content'
    return (
      <Ending text="生成未成功" hint={isRejected ? GUANXIANG_PHOTO_REJECTED_TEXT : '请重新拍摄再试。'}>
        <Button variant="primary" onClick={reset} data-testid="guanxiang.restart">
          重新拍摄
        </Button>
      </Ending>
    )
  }
  return (
    <GuanxiangWaiting>{GUANXIANG_TASK_STATE_TEXTS[shownState ?? ''] ?? '正在为你观相…'}</GuanxiangWaiting>
  )
}

const Ending = ({ text, hint, children }: { text: string; hint?: string; children: ReactNode }) => (
  <div
    className="flex min-h-0 flex-1 animate-mask-in flex-col items-center justify-center px-36 text-center"
    {...testIdProps('guanxiang.ending')}
  >
    <p className="font-body text-16 text-ink leading-[1.7]">{text}</p>
    {hint && <p className="mt-8 text-balance font-body text-14 text-ink-faint leading-[1.7]">{hint}</p>}
    <div className="mt-28 flex gap-14">{children}</div>
  </div>
)

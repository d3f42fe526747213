/*
 * Chooses what stands in the place of the report list: a loading note, an error with a retry, an
 * empty note, or the rows with a count and a footer. The view in the list data decides alone, and
 * the rows come in as children, so tapping them stays the page's affair.
 */
import type { ReactNode } from 'react'
import { ListFooter } from '@/ui/ListFooter.tsx'
import type { ReportListData } from './useReportList.ts'

/** The list in each of its states. */
export function ReportList({ list, children }: { list: ReportListData; children: ReactNode }) {
  switch (list.view) {
    case 'loading':
      // A list that comes quickly shows no text at all, rather than a flash of it.
      return <p className={`${NOTE} animate-mask-in [animation-delay:300ms]`}>报告加载中…</p>
    case 'error':
      return (
        <div className={NOTE}>
          <p>报告加载失败</p>
          <button type="button" className={RETRY} onClick={list.reload}>
            点击重试
          </button>
        </div>
      )
    // Without a lockedCount the count line falls back to 0 and shows no part about locked reports.
    case 'empty':
      return (
        <>
          <CountLine total={0} />
          <div className={NOTE}>
            <p aria-hidden className="mb-16 font-brush text-72 text-ink opacity-10 leading-none">
              缺
            </p>
            <p className="text-ink-soft">还没有报告</p>
            <p>生成后会收存在这里</p>
          </div>
        </>
      )
    // The footer takes its paging state from the spread list data.
    case 'list':
      return (
        <>
          <CountLine total={list.total} lockedCount={list.lockedCount} />
          <div>{children}</div>
          <ListFooter {...list} />
        </>
      )
  }
}

/**
 * Constants below the component are fine here, as they are read only when it renders.
 */
const NOTE = 'pt-96 text-center font-body text-14 text-ink-faint leading-[1.9]'
const RETRY = 'tap-area relative text-cinnabar'

/**
 * The comparison with 0 matters: a bare 0 before && would be rendered as text.
 */
const CountLine = ({ total, lockedCount = 0 }: { total: number; lockedCount?: number }) => (
  <div className="flex justify-between gap-12 font-ui text-12 text-ink-faint">
    <span>报告 · 共 {total} 份</span>
    {lockedCount > 0 && <span className="text-cinnabar">{lockedCount} 份待解锁</span>}
  </div>
)

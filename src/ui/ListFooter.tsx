/** What stands below the last entry. */
export type ListFooterState = 'loading' | 'failed' | 'more' | 'end'

interface ListFooterProps {
  footer: ListFooterState
  loadMore(): void
}

/** Below the last entry of a list that loads as it is read. */
export const ListFooter = ({ footer, loadMore }: ListFooterProps) => (
  <div className="flex min-h-64 items-center justify-center font-ui text-12 text-ink-faint">
    {footer === 'failed' && (
      <button type="button" className="tap-area relative text-cinnabar" onClick={loadMore}>
        加载失败 · 点击重试
      </button>
    )}
    {footer === 'loading' && '加载中…'}
    {footer === 'end' && '没有更多了'}
  </div>
)

import type { UseInfiniteQueryResult } from '@tanstack/react-query'
import type { ListFooterState } from '@/ui/ListFooter.tsx'

type EndlessQuery = Pick<
  UseInfiniteQueryResult,
  'hasNextPage' | 'isFetchingNextPage' | 'isRefetching' | 'isFetchNextPageError' | 'fetchNextPage'
>

/** How a list goes on that loads as it is read. */
export function endlessList({
  hasNextPage,
  isFetchingNextPage,
  isRefetching,
  isFetchNextPageError,
  fetchNextPage,
}: EndlessQuery) {
  // The end of the page is reported on every scroll: what is under way isn't begun anew.
  const fetchMore = () => fetchNextPage({ cancelRefetch: false })
  async function loadMore() {
    const answer = fetchMore()
    // It was only that of a reload, which is under way: what comes after it is still to be asked for.
    if (isRefetching) await answer.then(fetchMore)
  }
  return {
    footer: footerState(),
    loadMore,
    handleEnd() {
      // After a failure the user decides, or each scroll would fail again.
      if (hasNextPage && !isFetchNextPageError) loadMore()
    },
  }

  function footerState(): ListFooterState {
    if (isFetchingNextPage || (hasNextPage && isRefetching)) return 'loading'
    if (isFetchNextPageError) return 'failed'
    return hasNextPage ? 'more' : 'end'
  }
}

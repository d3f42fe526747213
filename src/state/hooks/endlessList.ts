import type { UseInfiniteQueryResult } from '@tanstack/react-query'
import type { ListFooterState } from '@/ui/ListFooter.tsx'

type EndlessQuery = Pick<
  UseInfiniteQueryResult,
  'hasNextPage' | 'isFetchingNextPage' | 'isFetchNextPageError' | 'fetchNextPage'
>

/** How a list goes on that loads as it is read. */
export function endlessList({
  hasNextPage,
  isFetchingNextPage,
  isFetchNextPageError,
  fetchNextPage,
}: EndlessQuery) {
  // The end of the page is reported on every scroll: what is under way isn't begun anew.
  const loadMore = () => void fetchNextPage({ cancelRefetch: false })
  return {
    footer: footerState(),
    loadMore,
    handleEnd() {
      // After a failure the user decides, or each scroll would fail again.
      if (hasNextPage && !isFetchNextPageError) loadMore()
    },
  }

  function footerState(): ListFooterState {
    if (isFetchingNextPage) return 'loading'
    if (isFetchNextPageError) return 'failed'
    return hasNextPage ? 'more' : 'end'
  }
}

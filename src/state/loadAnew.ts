import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * For what a save has changed. A load that began before would bring the old data back: a new one takes its place, also
 * where there is no data yet or nobody looks on, which `invalidateQueries` alone leaves as it is.
 */
export function loadAnew(cache: QueryClient, queryKey: QueryKey) {
  for (const query of cache.getQueryCache().findAll({ queryKey, fetchStatus: 'fetching' })) {
    void query.cancel({ silent: true })
    query.fetch().catch(() => {})
  }
  void cache.invalidateQueries({ queryKey }, { cancelRefetch: false })
}

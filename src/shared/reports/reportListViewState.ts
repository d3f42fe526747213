export function reportListViewState({
  isLoading,
  isError,
  hasLoadedData,
  total,
}: {
  isLoading: boolean
  isError: boolean
  hasLoadedData: boolean
  total: number
}): 'loading' | 'error' | 'empty' | 'list' {
  if (isLoading) return 'loading'
  // What has been loaded stays readable when a later page fails.
  if (isError && !hasLoadedData) return 'error'
  return total === 0 ? 'empty' : 'list'
}

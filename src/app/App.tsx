import { QueryClientProvider } from '@tanstack/react-query'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { useClientErrorReporting } from '@/platform/telemetry/useClientErrorReporting.ts'
import { queryClient } from '@/state/queryClient.ts'

export function AppRoot() {
  useClientErrorReporting()
  return (
    <QueryClientProvider client={queryClient}>
      <PageStackView />
    </QueryClientProvider>
  )
}

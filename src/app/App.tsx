/*
 * Mounts the page stack under the query client and starts what runs beside it: error reporting,
 * the platform listener, the phone shell and a refresh of the card balance on return. The effects
 * here have empty dependency lists, so each starts once per mount and is ended by its cleanup.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { useEffect } from 'react'
import { onAppShow } from '@/pagestack/appEvents.ts'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { currentNativePlatform } from '@/platform/shell/currentNativePlatform.ts'
import { startPlatformListener } from '@/platform/startPlatformListener.ts'
import { useClientErrorReporting } from '@/platform/telemetry/useClientErrorReporting.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'

export function AppRoot() {
  useClientErrorReporting()
  usePhoneShell()
  useEffect(() => startPlatformListener().stop, [])
  useEffect(() => onAppShow(refreshAfterReturn), [])

  return (
    <QueryClientProvider client={queryClient}>
      <PageStackView />
    </QueryClientProvider>
  )
}

/** A plain browser doesn't even load the code for this. */
function usePhoneShell() {
  useEffect(() => {
    if (currentNativePlatform() === 'web') return
    const shell = import('./startPhoneShell.ts').then(({ startPhoneShell }) => startPhoneShell())
    // The import may still be under way at unmount. Waiting on the same promise stops the shell
    // even when it starts only afterwards.
    return () => void shell.then(({ stop }) => stop())
  }, [])
}

/** Cards may have been bought, given or used elsewhere meanwhile. */
function refreshAfterReturn() {
  void queryClient.invalidateQueries({ queryKey: queryKeys.reportCardBalance() })
}

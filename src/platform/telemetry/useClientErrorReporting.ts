import { useEffect } from 'react'
import { currentRoute, getClientErrorReporter } from './clientErrorReporter.ts'

/** Reports what nothing else caught. Errors inside components arrive here too: React hands them to the window. */
export function useClientErrorReporting() {
  useEffect(() => {
    const { report } = getClientErrorReporter()
    const listeners = new AbortController()
    const { signal } = listeners
    window.addEventListener(
      'error',
      ({ error, message }) =>
        report({ kind: 'uncaught_error', error: error ?? message, message, route: currentRoute() }),
      { signal },
    )
    window.addEventListener(
      'unhandledrejection',
      ({ reason }) => report({ kind: 'unhandled_rejection', error: reason, route: currentRoute() }),
      { signal },
    )
    return () => listeners.abort()
  }, [])
}

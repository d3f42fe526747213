interface Turn {
  streamingId: string | null
  activeRunId: string | null
  activeRunHasPendingAsyncJob: boolean
}

/** A run that only waits for a report in the background doesn't keep the user from writing. */
export function isChatBusy({ streamingId, activeRunId, activeRunHasPendingAsyncJob }: Turn): boolean {
  return streamingId !== null || (activeRunId !== null && !activeRunHasPendingAsyncJob)
}

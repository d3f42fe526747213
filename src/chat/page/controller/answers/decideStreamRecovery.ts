import type { HttpErrorKind } from '@/shared/HttpError.ts'

export const STREAM_RECOVERY_MAX_ATTEMPTS = 2

/** A lost connection: the answer is still being written on the server. */
export const isRecoverableStreamKind = (kind: HttpErrorKind | undefined) =>
  kind === 'timeout' || kind === 'network'

interface BrokenStream {
  errKind?: HttpErrorKind
  /** The runs that the stream had announced. */
  servedRunIds: readonly string[]
  /** Reconnects made so far, by run. */
  attempts: ReadonlyMap<string, number>
  max?: number
}

type StreamRecovery =
  /** The user is told of the error. */
  | { action: 'passthrough' }
  | { action: 'reconnect'; runIds: string[] }
  /** The answer goes on without this page. */
  | { action: 'terminal' }

export function decideStreamRecovery({
  errKind,
  servedRunIds,
  attempts,
  max = STREAM_RECOVERY_MAX_ATTEMPTS,
}: BrokenStream): StreamRecovery {
  if (!isRecoverableStreamKind(errKind) || servedRunIds.length === 0) return { action: 'passthrough' }
  const runIds = servedRunIds.filter(runId => (attempts.get(runId) ?? 0) < max)
  return runIds.length > 0 ? { action: 'reconnect', runIds } : { action: 'terminal' }
}

/*
 * Turns a failure into a record with redacted texts and hands it to the transport. report guards
 * the whole path: it ignores calls made during a report and swallows what is thrown on the way.
 * buildPayload does the work between, taking message and stack from the request or else from the
 * normalized error. The set of fingerprints, kept as long as the reporter, decides whether a
 * record is made at all.
 */
import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import { normalizeClientError } from './normalizeClientError.ts'
import { redactLogText } from './redactLogText.ts'
import { telemetryRoute } from './telemetryRoute.ts'

export type ClientErrorKind = 'uncaught_error' | 'unhandled_rejection' | 'handled_business_error'

/**
 * A message, stack or route given here wins over what the error or the reporter's options supply;
 * an empty one counts as not given.
 */
export interface ClientErrorRequest {
  kind: ClientErrorKind
  error?: unknown
  message?: string
  stack?: string
  route?: string
  /** Where the failure comes from. */
  kindHint?: string
}

export interface ClientErrorRecord {
  kind: ClientErrorKind
  platform: string
  appVersion: string
  release?: string
  route: string
  kindHint?: string
  message: string
  stack?: string
  sessionId: string
  timestamp: string
  sampleRate: 1
}

interface ReporterOptions {
  platform: string
  appVersion: string
  release: string
  sessionId: string
  /** The page that is shown now. */
  route(): string
  transport(record: ClientErrorRecord): void
  now?(): number
  maxEventsPerSession?: number
  stackFrameLimit?: number
}

export type ClientErrorReporter = ReturnType<typeof createClientErrorReporter>

/** Tells each failure once, a few per page load, and never fails itself. */
export function createClientErrorReporter({
  maxEventsPerSession = 10,
  stackFrameLimit = 8,
  now = clock.now,
  ...options
}: ReporterOptions) {
  // Its size is also the count against maxEventsPerSession.
  const sent = new Set<string>()
  let isReporting = false

  /** Nothing when the same failure was told before or enough were told. */
  function buildPayload(request: ClientErrorRequest): ClientErrorRecord | null {
    const { kind, kindHint } = request
    const info = normalizeClientError(request.error)
    const message = redactLogText(request.message || info.message || 'unknown client error', 512)
    // One line more than the frame limit, since a stack usually opens with the message: 8 frames
    // make 9 lines.
    const stack = redactLogText(firstLines(request.stack || info.stack, stackFrameLimit + 1), 4096)

    const fingerprint = clientErrorFingerprint(kind, message, stack)
    if (sent.size >= maxEventsPerSession || sent.has(fingerprint)) return null
    // Entered before anything is sent, so a failed transport isn't tried again and still uses up
    // one of the ten. A direct call of buildPayload does the same.
    sent.add(fingerprint)

    return {
      kind,
      platform: options.platform,
      appVersion: options.appVersion.slice(0, 32) || '0.0.0',
      ...(options.release && { release: options.release.slice(0, 64) }),
      route: telemetryRoute(request.route || options.route()),
      ...(kindHint && { kindHint: redactLogText(kindHint.slice(0, 128), 128) }),
      message,
      ...(stack && { stack }),
      sessionId: (options.sessionId || newClientId()).slice(0, 64),
      timestamp: new Date(now()).toISOString(),
      sampleRate: 1,
    }
  }

  return {
    buildPayload,

    report(request: ClientErrorRequest) {
      // A failure inside the reporting would otherwise report itself without end.
      if (isReporting) return
      isReporting = true
      try {
        const record = buildPayload(request)
        if (record) options.transport(record)
      } catch {
        // Whoever reports a failure has trouble enough.
      } finally {
        // Reset even after a throw; otherwise one failed report would silence the reporter for
        // good.
        isReporting = false
      }
    },
  }
}

function firstLines(stack = '', count: number): string {
  return stack.split(/\r?\n/).slice(0, count).join('\n')
}

/**
 * Only the first "at" line counts, so the same failure reached by different callers is one. For
 * example, "uncaught_error|broke|  at f0" stands for every stack that begins with that frame.
 */
export function clientErrorFingerprint(kind: ClientErrorKind, message: string, stack = ''): string {
  const firstFrame = stack.split('\n').find(line => /^\s*at\s/.test(line)) ?? ''
  return `${kind}|${message}|${firstFrame}`
}

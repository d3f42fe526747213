import { apiConfig } from '../http/apiConfig.ts'
import type { ClientErrorRecord } from './createClientErrorReporter.ts'
import { telemetryUrl } from './telemetryUrl.ts'

export const clientErrorEndpoint = (baseUrl: string) => telemetryUrl(baseUrl, 'client-error')

/** Sends a record and forgets it. It carries no header that tells who is signed in. */
export function sendClientErrorReport(record: ClientErrorRecord) {
  try {
    const url = clientErrorEndpoint(apiConfig.baseUrl)
    const body = JSON.stringify(record)
    if (navigator.sendBeacon?.(url, new Blob([body], { type: 'application/json' }))) return
    const headers = { 'content-type': 'application/json' }
    fetch(url, { method: 'POST', headers, body, keepalive: true }).catch(() => {})
  } catch {
    // A report that can't be sent is lost.
  }
}

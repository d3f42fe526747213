/*
 * Posts a scenario event as JSON to the telemetry address and returns nothing to await.
 */
import { apiConfig } from '@/platform/http/apiConfig.ts'
import { telemetryUrl } from '@/platform/telemetry/telemetryUrl.ts'
import type { ScenarioEvent } from './ScenarioEvent.ts'

/** Nobody waits for it, and nobody hears when it fails. */
export function postScenarioEvent(event: ScenarioEvent) {
  const headers = { 'content-type': 'application/json', 'x-tavik-client': 'user-ui' }
  // With keepalive the request can outlive the page that started it.
  const request = { method: 'POST', headers, body: JSON.stringify(event), keepalive: true }
  fetch(telemetryUrl(apiConfig.baseUrl, 'scenario-event'), request).catch(() => {})
}

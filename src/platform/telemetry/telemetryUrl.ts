/** Where events of this kind are counted. */
export const telemetryUrl = (baseUrl: string, kind: string) =>
  `${(baseUrl || '/api').replace(/\/+$/, '')}/v1/public/telemetry/${kind}`

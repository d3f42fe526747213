/*
 * Checks which parts of a route are kept for telemetry and which turn into ":id".
 */
import { expect, test } from 'vitest'
import { telemetryRoute } from './telemetryRoute.ts'

// "subscription" and "report-cards" have twelve characters, enough for the id pattern, and stay
// only because they are parts of page paths.
test.each([
  ['/chat?conversationId=c1', '/chat'],
  ['https://app.example/home#top', '/home'],
  ['pages/orders/index', '/pages/orders/index'],
  ['/pages/report-cards/detail/index', '/pages/report-cards/detail/index'],
  ['/subscription/', '/subscription'],
  ['/shared-report/42', '/shared-report/:id'],
  ['/x/01hzy3q8k2m4', '/x/:id'],
  ['/x/recAbc12345', '/x/:id'],
  ['/recharge', '/recharge'],
  [undefined, '/'],
])('%s becomes %s', (route, normalized) => {
  expect(telemetryRoute(route)).toBe(normalized)
})

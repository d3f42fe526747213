/*
 * Maps the names of operator calls to admin HTTP routes. Each `family` joins a path prefix with
 * the routes below it, and the results are spread into one table, so a call name used in two
 * families would keep only the later route. Routes that need special handling take it as a second
 * argument, such as a `read` that reshapes the body or byIdempotencyKey for a change of
 * capabilities.
 */
import { byIdempotencyKey, family, field, get, patch, post, put, recordOf } from './endpoint.ts'

/**
 * The list may come under `items` or `data`. An `items` that is there wins even when it is empty,
 * as only null and undefined fall through.
 */
const readAuditPage = (body: unknown) => {
  const { items, data, total, nextCursor } = recordOf(body)
  // The total isn't counted from the list: a body of two entries under `data` and nothing else
  // gives both entries, a total of 0 and a null cursor.
  return { items: items ?? data ?? [], total: total ?? 0, nextCursor: nextCursor ?? null }
}

/**
 * Unlike readAuditPage this knows no `data`: a body that has its list only there gives an empty
 * page.
 */
const readAlertPage = (body: unknown) => {
  const { items, total, nextCursor } = recordOf(body)
  return { items: items ?? [], total: total ?? 0, nextCursor: nextCursor ?? null }
}

/** Who may do what, what users did, and what has to be looked at. */
export const peopleEndpoints = {
  ...family('/v1/admin/login', {
    adminLoginSendOtp: post('/otp/send'),
    adminLoginVerifyOtp: post('/otp/verify'),
    adminLoginRefresh: post('/refresh'),
  }),
  ...family('/v1/admin/platform-capabilities', {
    adminResolvePlatformCapabilityTarget: post('/targets/resolve'),
    adminGetPlatformCapabilityAccount: get('/accounts/:actorId'),
    adminListPlatformCapabilityEvents: get('/events'),
    adminMutatePlatformCapability: post('/accounts/:actorId', byIdempotencyKey),
  }),
  ...family('/v1/admin/orgs', {
    adminListOrgs: get('', field('orgs')),
    adminListOrgsDetailed: get('/detailed', field('orgs')),
    adminOnboardOrg: post(''),
    adminUpdateOrg: patch('/:orgId', field('org')),
    adminGetOrgProfile: get('/:orgId/profile', field('profile')),
    adminUpdateOrgProfile: put('/:orgId/profile', field('profile')),
  }),
  ...family('/v1/admin', {
    adminListUsers: get('/users'),
    adminGetUserDetail: get('/users/:userId'),
    adminUpdateUserStatus: patch('/users/:userId/status'),
    adminListConsumerUsers: get('/consumer-users'),
    adminSetConsumerUserStatus: patch('/consumer-users/:userId/status'),
    adminResolveUser: post('/identity/users/resolve', {
      // Without an actorId the answer counts as nobody found, so callers test for null and needn't
      // look into the record. With one, the record is passed on with all its fields.
      read: body => (recordOf(body).actorId ? recordOf(body) : null),
    }),
    adminListAuditLogs: get('/audit-logs', { read: readAuditPage }),
    adminListCrisisAlerts: get('/safety/crisis-alerts', { read: readAlertPage }),
    adminGrowthReferralOverview: get('/growth-referral/overview'),
  }),
  ...family('/v1/admin/content-audit', {
    adminContentAuditRecords: get('/records'),
    adminContentAuditRecord: get('/records/:recordId'),
    adminContentAuditReview: post('/records/:recordId/review'),
    adminContentAuditStats: get('/stats'),
  }),
  ...family('/v1/admin/biz-metrics', {
    adminBizMetricsOverview: get('/overview'),
    adminBizMetricsRegistry: get('/registry'),
    adminBizMetricsModule: get('/modules/:module'),
    adminBizMetricsTrend: get('/trend'),
    adminBizMetricsTrendByDim: get('/trend/by-dim'),
    adminBizMetricsFunnel: get('/funnel'),
    adminBizMetricsRetention: get('/retention'),
    adminBizMetricsActiveUsers: get('/active-users'),
  }),
  ...family('/v1/admin/intent-analytics', {
    adminIntentTaxonomy: get('/taxonomy'),
    adminIntentDistribution: get('/distribution'),
    adminIntentTrend: get('/trend'),
    adminIntentDrilldown: get('/drilldown'),
    adminIntentFeedback: post('/feedback'),
    adminIntentDiscovery: get('/discovery'),
    adminIntentRun: post('/runs'),
    adminIntentDiscoveryRun: post('/discovery/runs'),
    adminIntentRerun: post('/runs/:runId/rerun'),
    adminIntentRiskSummary: get('/risk-summary'),
    adminIntentFlaggedUsers: get('/flagged-users'),
  }),
}

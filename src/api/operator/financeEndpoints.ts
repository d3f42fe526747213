/*
 * Describes the money endpoints as plain data; nothing is sent from here. createOperatorClient
 * merges this table with the other ones, and operatorCalls turns each entry into a method of the
 * same name, so a name used twice would silently replace the earlier entry. Entries without
 * options send the caller's fields as they are and return the whole body. Those with field(...)
 * return one property of it, which is undefined if the body lacks it.
 */
import { type Fields, family, field, get, post, put } from './endpoint.ts'

/** The server finds the parent's costs again only by both together. */
const withinParent = {
  // Runs before the request is put together, also for a GET, where the fields it returns go on to
  // become the query.
  write(fields: Fields) {
    // The two comparisons differ only if exactly one field is undefined. With parentCostCny '1'
    // alone it is false !== true, which throws; with neither it is true !== true, so a query
    // without a parent goes through.
    if ((fields.parentCostCny === undefined) !== (fields.parentDatasetFingerprint === undefined)) {
      throw new TypeError('cost-center parentCostCny and parentDatasetFingerprint must be provided together')
    }
    return fields
  },
}

/** Money: rates, payments, payouts, costs and credits. */
export const financeEndpoints = {
  ...family('/v1/admin/fx-rate', {
    getAdminFxRate: get('', field('current')),
    setAdminFxRate: put(''),
  }),
  ...family('/v1/admin/billing', {
    adminGetRechargeRate: get('/recharge-rate', field('current')),
    adminSetRechargeRate: put('/recharge-rate'),
    adminSetCostRate: put('/recharge-rate/cost'),
    adminListSubsidyRules: get('/subsidy-rules', field('rules')),
    adminUpsertSubsidyRules: put('/subsidy-rules', {
      ...field('rules'),
      // Replaces the caller's fields altogether: only `rules` is sent, with the contract version
      // added, and whatever else the caller passes is dropped. It has to stand beside
      // field('rules'), which only shapes the answer.
      write: ({ rules }) => ({ rules, reportCardContractVersion: 'report_card_quantity_v1' }),
    }),
    adminGrantSubscriptionGift: post('/subscription-gifts'),

    adminListModulePricing: get('/module-pricing', field('items')),
    adminRepriceModulePricing: put('/module-pricing'),

    adminAdjustUserCredits: post('/credits/adjust'),
    adminListSubsidyLots: get('/credits/subsidy-lots', field('items')),
    adminGetCreditsBalance: get('/credits/balance'),
    adminRevokeSubsidyCredits: post('/gift/revoke'),
    adminListBillingLedger: get('/ledger'),

    adminBillingUsageSummary: get('/usage/summary'),
    adminBillingCacheHitTrend: get('/usage/cache-hit-trend'),
  }),
  ...family('/v1/admin/billing/wechat', {
    createWechatRefund: post('/refunds'),
    adminClosePayment: post('/payments/:paymentTransactionId/close'),
    runWechatReconcile: post('/reconcile'),
    runWechatBillReconcile: post('/reconcile/bills'),
    adminSearchOrders: get('/orders', field('items')),
  }),
  ...family('/v1/admin/billing/cloud-bills', {
    adminCloudBillSources: get('/sources'),
    adminCloudBillSummary: get('/summary'),
    adminCloudBillMonths: get('/months'),
    adminCloudBillLines: get('/lines'),
    adminCloudBillSyncRuns: get('/sync-runs'),
    adminCloudBillCreateSyncRun: post('/sync-runs'),
  }),
  ...family('/v1/internal/payout', {
    adminSettlePayout: post('/settle'),
    adminListPayoutLedger: get('/ledger'),
    adminPayoutReconcile: post('/reconcile'),
  }),
  ...family('/v1/admin/cost-center', {
    adminCostCenterSummary: get('/summary', withinParent),
    adminCostCenterTrend: get('/trend', withinParent),
    adminCostCenterBreakdown: get('/breakdown', withinParent),
    adminCostCenterIngestionHealth: get('/ingestion-health', withinParent),
    adminCostCenterBusinessSummary: get('/business/summary', withinParent),
    adminCostCenterBusinessTrend: get('/business/trend', withinParent),
    adminCostCenterBusinessUserRollup: get('/business/user-rollup', withinParent),
    adminCostCenterBusinessDrilldown: get('/business/drilldown', withinParent),
    adminCostCenterBusinessEvents: get('/business/events', withinParent),
    adminCostCenterKolDrilldown: get('/kol/drilldown', withinParent),
    adminCostCenterUserLlmSummary: get('/user-llm/summary'),
    adminCostCenterUserLlmScenarios: get('/user-llm/scenarios', withinParent),
    adminCostCenterUserLlmCalls: get('/user-llm/calls', withinParent),
  }),
  ...family('/v1/admin/finance', {
    adminFinanceOverview: get('/overview'),
    adminFinanceTrend: get('/trend'),
    adminFinanceCosts: get('/costs'),
    adminFinanceCostsBreakdown: get('/costs/breakdown'),
    adminFinanceAttribution: get('/attribution'),
    adminFinanceEvents: get('/events'),
    adminFinanceReconciliation: get('/reconciliation'),
    adminFinanceStatements: get('/statements'),
    adminFinanceStatementDetail: get('/statements/:statementId'),
  }),
}

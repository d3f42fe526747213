/*
 * Maps the organisation SKU endpoints to paths and answer readers. General SKUs are returned
 * unchecked, while prices and pricing domains go through the readers of orgSkuPrices. Report cards
 * and credit packs share the reader factories of skuRecords, each called with its own family
 * constant, so a change to a factory reaches both.
 */
import { family, field, get, patch, post, put } from './endpoint.ts'
import { orgSkuPrice, orgSkuPriceList, pricingDomain, pricingDomainList } from './orgSkuPrices.ts'
import {
  CREDIT_PACKS,
  deactivation,
  metadataResult,
  REPORT_CARDS,
  setPriceResult,
  skuList,
} from './skuRecords.ts'

/**
 * adminActivateOrgSkuPrice with skuId 's' and priceId 'p' posts to
 * /v1/admin/org-sku/s/prices/p/activate, and its other fields form the body. The placeholder names
 * are therefore the field names that callers must use.
 */
export const orgSkuEndpoints = family('/v1/admin/org-sku', {
  adminListOrgSkus: get('', field('items')),
  setOrgSkuPrice: put('/price'),
  updateOrgSkuMetadata: patch('/:skuId/metadata'),
  deactivateOrgSku: post('/:skuId/deactivate'),

  adminListOrgSkuPrices: get('/:skuId/prices', orgSkuPriceList),
  adminUpsertOrgSkuPrice: put('/:skuId/prices', orgSkuPrice),
  adminActivateOrgSkuPrice: post('/:skuId/prices/:priceId/activate', orgSkuPrice),
  adminDeactivateOrgSkuPrice: post('/:skuId/prices/:priceId/deactivate', orgSkuPrice),

  adminListReportCardSkus: get('/report-cards', skuList(REPORT_CARDS)),
  adminSetReportCardSkuPrice: put('/report-cards/price', setPriceResult(REPORT_CARDS)),
  adminUpdateReportCardSkuMetadata: patch('/report-cards/:skuId/metadata', metadataResult(REPORT_CARDS)),
  adminDeactivateReportCardSku: post('/report-cards/:skuId/deactivate', deactivation(REPORT_CARDS)),

  adminListCreditPackSkus: get('/credit-packs', skuList(CREDIT_PACKS)),
  adminSetCreditPackSkuPrice: put('/credit-packs/price', setPriceResult(CREDIT_PACKS)),
  adminUpdateCreditPackSkuMetadata: patch('/credit-packs/:skuId/metadata', metadataResult(CREDIT_PACKS)),
  adminDeactivateCreditPackSku: post('/credit-packs/:skuId/deactivate', deactivation(CREDIT_PACKS)),

  adminListOrgSkuPricingDomains: get('/pricing-domains', pricingDomainList),
  adminCreateOrgSkuPricingDomain: post('/pricing-domains', pricingDomain),
  adminUpdateOrgSkuPricingDomainCurrency: put('/pricing-domains/:domainId/currency', pricingDomain),
  adminActivateOrgSkuPricingDomain: post('/pricing-domains/:domainId/activate', pricingDomain),
  adminDeactivateOrgSkuPricingDomain: post('/pricing-domains/:domainId/deactivate', pricingDomain),
})

/*
 * Maps the payment provider endpoints, checking some inputs on the way out. The records' readers
 * shape the answers, except for the two merchant settings calls at the end, which return the body
 * as it is.
 */
import { given } from '../requestParts.ts'
import { type Fields, family, get, patch, post, put } from './endpoint.ts'
import {
  catalogItemChange,
  catalogItems,
  paymentProvider,
  paymentProviders,
  xpayReadiness,
} from './paymentProviderRecords.ts'

function configOf(fields: Fields) {
  for (const name of ['offerId', 'catalogItemUrl']) {
    // `provider` is a path field, but still present here because write runs before operatorCalls
    // takes it out. An offerId of null counts as given and is refused for stripe.
    if (fields[name] !== undefined && fields.provider !== 'wechat_xpay') {
      throw new TypeError(`${name} is only configurable for wechat_xpay`)
    }
  }
  return fields
}

/** Secrets travel only when the operator has typed new ones. */
function merchantSettingsOf({ apiv3Key, merchantPrivateKeyPem, wechatpayPublicKeyPem, ...settings }: Fields) {
  const secrets = given({ apiv3Key, merchantPrivateKeyPem, wechatpayPublicKeyPem })
  // New secrets are nested under `secrets`, apart from the plain settings. With none, the key is
  // missing altogether instead of being an empty object.
  return Object.keys(secrets).length > 0 ? { ...settings, secrets } : settings
}

export const paymentProviderEndpoints = family('/v1/admin/billing/providers', {
  adminListPaymentProviders: get('', paymentProviders),
  adminGetPaymentProvider: get('/:provider', paymentProvider),
  adminUpdatePaymentProviderConfig: patch('/:provider/config', { ...paymentProvider, write: configOf }),
  adminUpdatePaymentProviderStatus: patch('/:provider/status', paymentProvider),

  adminGetWechatXpayReadiness: get('/wechat_xpay/readiness', xpayReadiness),
  adminListWechatXpayCatalogItems: get('/wechat_xpay/catalog-items', catalogItems),
  adminBindWechatXpayCatalogItem: post(
    '/wechat_xpay/catalog-items/:orgSkuId/bind',
    catalogItemChange('adopted', 'busy', 'not_found', 'conflict'),
  ),
  adminUnbindWechatXpayCatalogItem: post(
    '/wechat_xpay/catalog-items/:orgSkuId/unbind',
    catalogItemChange('unbound', 'busy', 'not_found'),
  ),
  adminSyncWechatXpayCatalogItem: post(
    '/wechat_xpay/catalog-items/:orgSkuId/sync',
    catalogItemChange('active', 'pending', 'failed', 'busy', 'not_found'),
  ),

  getWechatProviderConfig: get('/wechat/config'),
  applyWechatProviderConfig: put('/wechat/config', { write: merchantSettingsOf }),
})

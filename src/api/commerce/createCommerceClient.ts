/*
 * Joins the endpoint groups into one flat client. Every group receives the same calls object, so
 * they share one configuration and one way of sending. Names must be unique across groups: with
 * spreads, a later group silently replaces an earlier method of the same name.
 */
import type { ApiCalls } from '../apiCalls.ts'
import { appleIapEndpoints } from './appleIapEndpoints.ts'
import { cardBalanceEndpoint } from './cardBalanceEndpoint.ts'
import { creditEndpoints } from './creditEndpoints.ts'
import { giftEndpoints } from './giftEndpoints.ts'
import { offerEndpoints } from './offerEndpoints.ts'
import { paymentEndpoints } from './paymentEndpoints.ts'
import { planChangeEndpoints } from './planChangeEndpoints.ts'
import { reportCardEndpoints } from './reportCardEndpoints.ts'
import { wechatBillingEndpoints } from './wechatBillingEndpoints.ts'

/**
 * Derived from the returned object, so an endpoint added to a group appears here by itself.
 */
export type CommerceClient = ReturnType<typeof createCommerceClient>

export function createCommerceClient(calls: ApiCalls) {
  return {
    ...offerEndpoints(calls),
    ...paymentEndpoints(calls),
    ...appleIapEndpoints(calls),
    ...wechatBillingEndpoints(calls),
    ...creditEndpoints(calls),
    ...planChangeEndpoints(calls),
    ...cardBalanceEndpoint(calls),
    ...reportCardEndpoints(calls),
    ...giftEndpoints(calls),
  }
}

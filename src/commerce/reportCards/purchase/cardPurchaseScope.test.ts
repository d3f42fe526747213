/*
 * Checks how stored payment scopes, which are type, SKU, reference and fingerprint joined by
 * colons, are matched to a report or, with a dash as reference, to cards to keep.
 */
import { expect, test } from 'vitest'
import { isCardPurchaseScopeFor, isStockPurchaseScope } from './cardPurchaseScope.ts'

test.each([
  ['report_card_purchase:sku:report:fp', true],
  ['report_card_purchase:sku:other:fp', false],
  ['report_card_purchase:sku:-:fp', false],
  ['report_card_purchase:sku:report:', false],
  ['report_card_purchase:sku:report:fp:more', false],
  ['credit_pack_purchase:sku:report:fp', false],
])('the payment %s was for the report: %j', (scope, isFor) => {
  expect(isCardPurchaseScopeFor(scope, 'report')).toBe(isFor)
})

test('cards to keep are for no report, and no report has no id', () => {
  expect(isStockPurchaseScope('report_card_purchase:sku:-:fp')).toBe(true)
  expect(isStockPurchaseScope('report_card_purchase:sku:report:fp')).toBe(false)
  // Reference and id are both empty and so would match; only the demand for a non-empty id turns
  // this down.
  expect(isCardPurchaseScopeFor('report_card_purchase:sku::fp', '')).toBe(false)
})

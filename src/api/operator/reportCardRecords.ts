/*
 * Turns server records about report cards into records with a value for nearly every field. Each
 * table pairs the field names of one kind with what stands in for a missing value, and `filled`
 * walks the table, not the record, so the table also decides which fields it returns. Null counts
 * as missing there, while 0 and false are kept. The readers at the end first settle fields that
 * may come under another name or be derived, then fill the gaps, and this order matters because a
 * filled field no longer looks missing.
 */
import { type Fields, recordOf } from './endpoint.ts'

/** Each field with what stands for a missing one. */
const filled = (record: Fields, defaults: Fields): Fields =>
  Object.fromEntries(Object.entries(defaults).map(([name, fallback]) => [name, record[name] ?? fallback]))

/**
 * Gives every name in a whitespace-separated list the same value: "a b" with 0 becomes a and b,
 * both 0. An object given as the value is shared by them, not copied.
 */
const allOf = <Value>(names: string, value: Value): Record<string, Value> =>
  Object.fromEntries(
    names
      .trim()
      .split(/\s+/)
      .map(name => [name, value]),
  )

/**
 * The defaults lean to caution: a lot whose record doesn't say that it is conserved counts as not
 * conserved.
 */
const LOT = {
  ...allOf('lotId actorId validFrom createdAt updatedAt', ''),
  ...allOf('grantedQuantity remainingQuantity frozenQuantity giftHeldQuantity consumedQuantity', 0),
  ...allOf('expiredQuantity revokedQuantity transferredQuantity version', 0),
  ...allOf('expiresAt paymentTransactionId subscriptionId sourceReference', null),
  reportType: 'bazi',
  source: 'adjustment',
  status: 'unknown',
  conserved: false,
}

const LEDGER_ENTRY = {
  ...allOf('ledgerId actorId lotId createdAt', ''),
  ...allOf('businessReference sourceReference reason operatorActorId adminOperationId', null),
  ...allOf('quantityDelta remainingQuantityAfter frozenQuantityAfter giftHeldQuantityAfter', 0),
  ...allOf('consumedQuantityAfter expiredQuantityAfter revokedQuantityAfter transferredQuantityAfter', 0),
  reportType: 'bazi',
  lotSource: 'adjustment',
  action: 'grant',
  lotStatusAfter: 'unknown',
  lotVersionAfter: 0,
}

/**
 * A missing amount or quantity stays null, so that it can't be read as zero. A missing fulfillment
 * status becomes "inconsistent", which shows the gap and doesn't pass for a fulfilled purchase.
 */
const PURCHASE = {
  ...allOf('paymentTransactionId actorId createdAt', ''),
  ...allOf('merchantOrderNoTail providerTransactionTail provider orgSkuId reportType', null),
  ...allOf('reportCardQuantity offeringOrgId amount paymentStatus settledAt lotId grantLedgerId', null),
  ...allOf('settlementEventStatus settlementDisposition lastErrorCode', null),
  fulfillmentStatus: 'inconsistent',
}

const CORRECTION = {
  ...allOf('correctionId paymentTransactionId actorId requestedBy createdAt updatedAt', ''),
  ...allOf('lotId reasonNote ticketReference requestedLotVersion requestedSnapshot reviewedBy', null),
  ...allOf('reviewNote reviewedAt refundTransactionId', null),
  status: 'unknown',
  reasonCode: 'other',
  version: 0,
}

/**
 * Missing quantities are null here, unlike the zeros of a lot, so "not stated" can be told from
 * none.
 */
const OPERATION = {
  ...allOf('adminOperationId operatorActorId createdAt', ''),
  ...allOf('targetActorId reportType targetLotId paymentTransactionId paymentEventId reconcileCaseId', null),
  ...allOf('requestedQuantity appliedQuantity reasonCode reasonNote ticketReference beforeSnapshot', null),
  ...allOf('afterSnapshot resultLotId resultLedgerId completedAt', null),
  operationType: 'unknown',
  status: 'unknown',
}

const REFUND_EFFECT = {
  ...allOf('refundEffectId refundTransactionId paymentTransactionId actorId createdAt updatedAt', ''),
  ...allOf('requestedQuantity frozenQuantity unfrozenQuantity revokedQuantity restoredQuantity', 0),
  ...allOf('consumedExposureQuantity version', 0),
  lotId: null,
  source: 'unknown',
  status: 'unknown',
}

/**
 * Both snapshots fall back to one and the same empty object, which is shared by all cases read
 * here. Code that gets it mustn't change it in place.
 */
const RECONCILE_CASE = {
  ...allOf('caseId firstSeenRunId lastSeenRunId firstSeenAt lastSeenAt', ''),
  ...allOf('actorId paymentTransactionId lotId ledgerId lastErrorCode resolvedBy', null),
  ...allOf('resolutionDisposition resolvedAt ownerActorId externalTicketReference resolutionNote', null),
  ...allOf('retryCount occurrenceCount version', 0),
  ...allOf('expectedSnapshot actualSnapshot', {}),
  caseType: 'unknown',
  severity: 'warning',
  status: 'open',
}

const RECONCILE_RUN = {
  ...allOf('runId rangeFrom rangeTo readAt startedAt', ''),
  ...allOf('triggeredBy leaseOwner leaseExpiresAt lastErrorCode finishedAt', null),
  ...allOf('scannedCount caseCount', 0),
  triggerType: 'unknown',
  status: 'unknown',
}

/** A record that was never changed names only its creation. */
const withUpdatedAt = (record: Fields) => ({ ...record, updatedAt: record.updatedAt ?? record.createdAt })

export type ReadRecord = (value: unknown) => Fields

/** These two keep the server's further fields; the others are made of the listed ones only. */
export const readLot: ReadRecord = value => {
  const record = recordOf(value)
  // The filled fields come second so that they replace nulls in the raw record: a status of null
  // ends up as "unknown". In the other order the null would return.
  return { ...record, ...filled(withUpdatedAt(record), LOT) }
}
export const readLedgerEntry: ReadRecord = value => {
  const record = recordOf(value)
  return { ...record, ...filled(record, LEDGER_ENTRY) }
}

export const readPurchase: ReadRecord = value => {
  const record = recordOf(value)
  // The quantity may come as grantedQuantity: a record with only that field set to 3 gives a
  // reportCardQuantity of 3. A reportCardQuantity of 0 is kept, as only null and undefined fall
  // through.
  const reportCardQuantity = record.reportCardQuantity ?? record.grantedQuantity
  return filled({ ...record, reportCardQuantity }, PURCHASE)
}
/**
 * withUpdatedAt has to run before `filled`, which would otherwise put its own default into
 * updatedAt and hide that the creation time could stand in.
 */
export const readCorrection: ReadRecord = value => filled(withUpdatedAt(recordOf(value)), CORRECTION)
export const readOperation: ReadRecord = value => filled(recordOf(value), OPERATION)
export const readRefundEffect: ReadRecord = value => filled(withUpdatedAt(recordOf(value)), REFUND_EFFECT)
export const readReconcileCase: ReadRecord = value => filled(recordOf(value), RECONCILE_CASE)

export const readReconcileRun: ReadRecord = value => {
  const record = recordOf(value)
  const triggerType = record.triggerType ?? record.trigger
  const finishedAt = record.finishedAt ?? record.completedAt
  // `attempt` has no entry in the table and is added by hand, so it stays undefined if the server
  // doesn't send it.
  return { ...filled({ ...record, triggerType, finishedAt }, RECONCILE_RUN), attempt: record.attempt }
}

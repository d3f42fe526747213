/*
 * Reads the server's status of a report-card purchase and answers with a tagged result, ready or
 * unsupported, instead of throwing. The checks go from the outside in: object, type, schema
 * version, keys and id, single states, and last whether the states fit together. That order
 * decides which reason the caller sees.
 */
import { isReportAccessStatus, type ReportAccessStatus } from '@/shared/reports/reportTypes.ts'
import { hasKeysWithin, isBoundedText, isOneOf, isPlainObject } from '@/shared/values.ts'

const TYPE = 'report_card_purchase'
const SCHEMA = 'report_card_purchase_status.v1'
/**
 * The tuples give both the static types and the runtime checks, so a state added here is accepted
 * by both.
 */
const PAYMENT_STATUSES = ['pending', 'failed', 'succeeded'] as const
const FULFILLMENT_STATUSES = ['not_due', 'processing', 'applied', 'blocked'] as const

export interface ReportCardPurchaseStatus {
  type: typeof TYPE
  schemaVersion: typeof SCHEMA
  paymentTransactionId: string
  paymentStatus: (typeof PAYMENT_STATUSES)[number]
  /** Whether the cards have arrived. */
  fulfillmentStatus: (typeof FULFILLMENT_STATUSES)[number]
  /** Of the report that the card was bought for. */
  reportAccessStatus?: ReportAccessStatus
}

/**
 * The observed fields are set just for the matching reason, and just when the server sent a string
 * there.
 */
export type ReportCardPurchaseStatusRead =
  | { kind: 'ready'; status: ReportCardPurchaseStatus }
  | {
      kind: 'unsupported'
      reason: 'invalid_payload' | 'unsupported_type' | 'unsupported_schema_version' | 'unsupported_state'
      observedType?: string
      observedSchemaVersion?: string
    }

/** Never throws: someone may have paid, and must not see a failure where only this client is too old. */
export function parseReportCardPurchaseStatus(body: unknown): ReportCardPurchaseStatusRead {
  if (!isPlainObject(body)) return { kind: 'unsupported', reason: 'invalid_payload' }
  const { type, schemaVersion, paymentTransactionId } = body
  if (type !== TYPE) {
    // When type is not a string this is false, and spreading false adds no key.
    const observed = typeof type === 'string' && { observedType: type }
    return { kind: 'unsupported', reason: 'unsupported_type', ...observed }
  }
  // Comes before the key check, so that a later schema with extra fields is reported as a version
  // this client doesn't know and not as a broken payload.
  if (schemaVersion !== SCHEMA) {
    const observed = typeof schemaVersion === 'string' && { observedSchemaVersion: schemaVersion }
    return { kind: 'unsupported', reason: 'unsupported_schema_version', ...observed }
  }
  if (!hasKeysWithin(body, STATUS_KEYS) || !isBoundedText(paymentTransactionId, 80)) {
    return { kind: 'unsupported', reason: 'invalid_payload' }
  }
  const { paymentStatus, fulfillmentStatus, reportAccessStatus } = body
  // The shape is right by now, so an unknown value counts as a state this client can't show, not
  // as an invalid payload.
  if (
    !isOneOf(PAYMENT_STATUSES, paymentStatus) ||
    !isOneOf(FULFILLMENT_STATUSES, fulfillmentStatus) ||
    !(reportAccessStatus === undefined || isReportAccessStatus(reportAccessStatus))
  ) {
    return { kind: 'unsupported', reason: 'unsupported_state' }
  }
  const status: ReportCardPurchaseStatus = {
    type,
    schemaVersion,
    paymentTransactionId,
    paymentStatus,
    fulfillmentStatus,
    ...(reportAccessStatus && { reportAccessStatus }),
  }
  // Each state may be known and the combination still impossible, such as a failed payment with
  // applied cards. It gets the same reason as an unknown state.
  return isConsistentPurchaseStatus(status)
    ? { kind: 'ready', status }
    : { kind: 'unsupported', reason: 'unsupported_state' }
}

const STATUS_KEYS = [
  'type',
  'schemaVersion',
  'paymentTransactionId',
  'paymentStatus',
  'fulfillmentStatus',
  'reportAccessStatus',
] as const

/** Cards come only after the payment, and a report opens only with its card. */
export function isConsistentPurchaseStatus(status: ReportCardPurchaseStatus): boolean {
  // A missing access status counts as locked, so it passes with any fulfillment status that fits
  // the payment.
  const { paymentStatus, fulfillmentStatus, reportAccessStatus = 'locked' } = status
  const isPaid = paymentStatus === 'succeeded'
  // Paid and due must agree. 'succeeded' with 'not_due' compares true with false and fails; so
  // does 'pending' with 'processing'.
  if (isPaid !== (fulfillmentStatus !== 'not_due')) return false
  // Applied cards allow any access status. While processing, blocked or not due, the report must
  // still be locked.
  return fulfillmentStatus === 'applied' || reportAccessStatus === 'locked'
}

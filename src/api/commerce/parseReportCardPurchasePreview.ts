/*
 * Checks the server's price preview for one report-card purchase and rebuilds it as a typed
 * result, throwing ReportCardPurchaseContractError when a check here fails. onlyOption checks the
 * envelope and takes out its single option; the option's available flag then picks the branch.
 * Both branches compare the option with the SKU of the intent through isPurchaseOf, so a price for
 * another product can't be shown as the one asked for.
 */
import { isMinorAmount, type MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { ReportCardIntent } from '@/shared/payments/PaymentIntent.ts'
import {
  isValidPaymentPresentation,
  type PaymentPresentation,
} from '@/shared/payments/PaymentPresentation.ts'
import {
  isNextAction,
  isPreviewFingerprint,
  type NextAction,
  type PaymentMethodOption,
  parseExecutablePreviewFingerprints,
  parsePaymentMethods,
} from '@/shared/payments/paymentMethods.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import {
  hasExactKeys,
  hasKeys,
  isBoundedText,
  isIsoTimestamp,
  isPlainObject,
  isPositiveCount,
  type PlainObject,
} from '@/shared/values.ts'
import { ReportCardPurchaseContractError } from './ReportCardPurchaseContractError.ts'

const SCHEMA = 'payment_preview.v1'
const TYPE = 'report_card_purchase'

export interface ReportCardPreviewOffer {
  orgSkuId: string
  /**
   * Present together with reportCardQuantity or not at all; hasCards enforces the pair.
   */
  reportCardType?: ReportType
  reportCardQuantity?: number
  previewFingerprint: string
  listPrice: MinorAmount
  payablePrice: MinorAmount
  presentation: PaymentPresentation
  nextAction?: NextAction
  paymentMethods?: PaymentMethodOption[]
  executablePreviewFingerprints?: string[]
}

interface PreviewHead {
  type: typeof TYPE
  schemaVersion: typeof SCHEMA
  previewedAt: string
}

/**
 * Check availability first: an offer exists just on the available branch, a reasonCode just on the
 * other.
 */
export type ReportCardPurchasePreview = PreviewHead &
  (
    | { availability: 'available'; offer: ReportCardPreviewOffer }
    | { availability: 'unavailable'; reasonCode: string }
  )

/** Throws unless the body is a price for exactly what was asked for. */
export function parseReportCardPurchasePreview(
  body: unknown,
  { orgSkuId }: ReportCardIntent,
): ReportCardPurchasePreview {
  const { option, previewedAt } = onlyOption(body)
  const head: PreviewHead = { type: TYPE, schemaVersion: SCHEMA, previewedAt }
  // An available option that fails its checks throws in availableOffer; it is not downgraded to
  // unavailable.
  if (option.available) return { ...head, availability: 'available', offer: availableOffer(option, orgSkuId) }

  if (!isUnavailableOption(option, orgSkuId)) {
    throw new ReportCardPurchaseContractError('invalid unavailable report-card preview option')
  }
  return { ...head, availability: 'unavailable', reasonCode: option.reasonCode }
}

function onlyOption(body: unknown): { option: PlainObject; previewedAt: string } {
  // A function, so that an error is created when it is thrown and not on every call.
  const invalid = () => new ReportCardPurchaseContractError('invalid report-card preview payload')
  if (!isPlainObject(body)) throw invalid()
  // Checked before the key set: a newer schema may well have other keys, and would otherwise be
  // reported as an invalid payload and lose its own error code.
  if (body.schemaVersion !== SCHEMA) {
    throw new ReportCardPurchaseContractError(
      'unsupported report-card preview schema version',
      'unsupported_schema_version',
    )
  }
  const { requestType, options, previewedAt } = body
  // A single intent was asked for, so an empty list is as wrong as one with two options.
  if (
    !hasExactKeys(body, ['schemaVersion', 'requestType', 'options', 'previewedAt']) ||
    requestType !== 'single_intent' ||
    !Array.isArray(options) ||
    options.length !== 1 ||
    !isIsoTimestamp(previewedAt)
  ) {
    throw invalid()
  }
  const option: unknown = options[0]
  // Just the flag that picks the branch is checked here. The keys an option may have differ by
  // branch, so the rest is left to availableOffer and isUnavailableOption.
  if (!isPlainObject(option) || typeof option.available !== 'boolean') {
    throw new ReportCardPurchaseContractError('invalid report-card preview option')
  }
  return { option, previewedAt }
}

/**
 * Required on an available option. Together with the optional keys below this is the whole set
 * allowed, so a new server field must be added here before the client accepts it.
 */
const AVAILABLE_KEYS = [
  'available',
  'purchaseMode',
  'orgSkuId',
  'previewFingerprint',
  'listPrice',
  'payablePrice',
  'creditsGranted',
  'presentation',
] as const
const AVAILABLE_OPTIONAL_KEYS = [
  'productType',
  'reportCardType',
  'reportCardQuantity',
  'nextAction',
  'paymentMethods',
  'executablePreviewFingerprints',
] as const

/**
 * Runs all checks before it builds anything. Of the checked fields, purchaseMode, creditsGranted
 * and productType serve as conditions and are not passed on to the caller.
 */
function availableOffer(option: PlainObject, intendedSkuId: string): ReportCardPreviewOffer {
  const { previewFingerprint, listPrice, payablePrice, presentation, nextAction } = option
  // Credits must be the text '0'; a number 0 fails the strict comparison. This purchase grants
  // cards, so an option that also grants credits is refused.
  if (
    !hasKeys(option, AVAILABLE_KEYS, AVAILABLE_OPTIONAL_KEYS) ||
    !isPurchaseOf(option, intendedSkuId) ||
    option.creditsGranted !== '0' ||
    !isPreviewFingerprint(previewFingerprint) ||
    !isMinorAmount(listPrice) ||
    !isMinorAmount(payablePrice) ||
    !isValidPaymentPresentation(presentation) ||
    !(nextAction === undefined || isNextAction(nextAction)) ||
    !hasCards(option)
  ) {
    throw new ReportCardPurchaseContractError('invalid available report-card preview option')
  }
  // Read after the check, because hasCards narrows the type of option and these two fields get
  // their types from that.
  const { reportCardType, reportCardQuantity, paymentMethods, executablePreviewFingerprints } = option
  // Optional fields are spread in so that an absent one leaves no key behind, rather than a key
  // set to undefined.
  return {
    orgSkuId: intendedSkuId,
    ...(reportCardType && { reportCardType, reportCardQuantity }),
    previewFingerprint,
    listPrice,
    payablePrice,
    presentation,
    ...(nextAction && { nextAction }),
    ...(paymentMethods !== undefined && { paymentMethods: parsePaymentMethods(paymentMethods) }),
    ...(executablePreviewFingerprints !== undefined && {
      executablePreviewFingerprints: parseExecutablePreviewFingerprints(executablePreviewFingerprints),
    }),
  }
}

/** Type and number of cards come together or not at all. */
function hasCards(
  option: PlainObject,
): option is { reportCardType?: ReportType; reportCardQuantity?: number } & PlainObject {
  // Passes with neither field, or with a valid type and a positive count. A type without a count,
  // or a count without a type, fails.
  const { reportCardType, reportCardQuantity } = option
  const isSilent = reportCardType === undefined && reportCardQuantity === undefined
  return isSilent || (isReportType(reportCardType) && isPositiveCount(reportCardQuantity))
}

function isUnavailableOption(
  option: PlainObject,
  intendedSkuId: string,
): option is PlainObject & { reasonCode: string } {
  // An unavailable option may leave out its SKU. The intended one is put in first and overwritten
  // by the option's own: with 'a' intended, no SKU passes and 'b' fails.
  return (
    hasKeys(option, ['available', 'purchaseMode', 'reasonCode'], ['orgSkuId', 'productType']) &&
    isPurchaseOf({ orgSkuId: intendedSkuId, ...option }, intendedSkuId) &&
    isBoundedText(option.reasonCode, 120)
  )
}

/**
 * Shared by both branches. A missing productType is accepted, but one that is present must name
 * this kind of purchase.
 */
function isPurchaseOf({ orgSkuId, purchaseMode, productType }: PlainObject, intendedSkuId: string): boolean {
  return (
    orgSkuId === intendedSkuId &&
    purchaseMode === 'one_time' &&
    (productType === undefined || productType === TYPE)
  )
}

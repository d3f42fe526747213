/*
 * Turns the server's offer preview into options that a buyer can or cannot choose. Each option
 * takes one of three ways: not available as sent, made unavailable for want of a usable price, or
 * available with its payment methods and fingerprints parsed. Options keep their number and order.
 * A body without an options array is returned untouched, so the declared type is no proof of its
 * shape.
 */
import { isMinorAmount, type MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { PurchaseMode } from '@/shared/payments/PaymentIntent.ts'
import {
  isValidPaymentPresentation,
  type PaymentPresentation,
} from '@/shared/payments/PaymentPresentation.ts'
import {
  isPreviewFingerprint,
  type NextAction,
  type PaymentMethodOption,
  parseExecutablePreviewFingerprints,
  parsePaymentMethods,
} from '@/shared/payments/paymentMethods.ts'
import { isPlainObject, type PlainObject } from '@/shared/values.ts'

/**
 * The literal in available separates the two kinds of option: testing it gives access to the price
 * here, or to reasonCode in the other.
 */
export interface AvailablePreviewOption {
  available: true
  purchaseMode: PurchaseMode
  orgSkuId: string
  productType?: string
  previewFingerprint: string
  listPrice: MinorAmount
  payablePrice: MinorAmount
  /** As digits. */
  creditsGranted?: string
  presentation: PaymentPresentation
  nextAction?: NextAction
  /** Only where the purchase renews itself. */
  recurringRenewal?: { termsVersion: string }
  paymentMethods?: PaymentMethodOption[]
  executablePreviewFingerprints?: string[]
}

export interface UnavailablePreviewOption {
  available: false
  reasonCode: string
  purchaseMode?: PurchaseMode
  orgSkuId?: string
  productType?: string
}

export type PreviewOption = AvailablePreviewOption | UnavailablePreviewOption

export interface OfferPreview {
  options: PreviewOption[]
}

/** Checks the price and the payment methods; whoever pays compares them with the checkout's answer. */
export function normalizeOfferPreview(body: unknown): OfferPreview {
  if (!isPlainObject(body) || !Array.isArray(body.options)) return body as OfferPreview
  return { ...body, options: body.options.map(normalizeOption) as PreviewOption[] }
}

/**
 * An entry that is no object is passed on as it is, so positions in the list do not shift.
 */
function normalizeOption(option: unknown) {
  if (!isPlainObject(option)) return option
  // Just the boolean true counts: 'true', 1 or a missing field all end as false. A reasonCode sent
  // by the server is kept.
  if (option.available !== true) return { ...option, available: false }
  // Overrides a server that said available. The other fields stay, so the option can still be
  // recognised by its orgSkuId.
  if (!hasPrice(option)) return { ...option, available: false, reasonCode: 'PRICE_MISSING' }
  const { paymentMethods, executablePreviewFingerprints } = option
  // The two lists are parsed only where the server sent them. Spreading false adds nothing, so an
  // absent list stays absent instead of becoming a key with undefined.
  return {
    ...option,
    ...(paymentMethods !== undefined && { paymentMethods: parsePaymentMethods(paymentMethods) }),
    ...(executablePreviewFingerprints !== undefined && {
      executablePreviewFingerprints: parseExecutablePreviewFingerprints(executablePreviewFingerprints),
    }),
  }
}

/** Without a price that can be shown, and compared with the checkout's, nothing is for sale. */
const hasPrice = ({ previewFingerprint, payablePrice, presentation }: PlainObject) =>
  isPreviewFingerprint(previewFingerprint) &&
  isMinorAmount(payablePrice) &&
  isValidPaymentPresentation(presentation)

import type { MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { PurchaseMode } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import {
  type NextAction,
  type PaymentMethodOption,
  parseExecutablePreviewFingerprints,
  parsePaymentMethods,
} from '@/shared/payments/paymentMethods.ts'
import { isPlainObject } from '@/shared/values.ts'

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

/** Checks the payment methods only; whoever pays compares everything else with the checkout's answer. */
export function normalizeOfferPreview(body: unknown): OfferPreview {
  if (!isPlainObject(body) || !Array.isArray(body.options)) return body as OfferPreview
  return { ...body, options: body.options.map(normalizeOption) as PreviewOption[] }
}

function normalizeOption(option: unknown) {
  if (!isPlainObject(option) || option.available !== true) return option
  const { paymentMethods, executablePreviewFingerprints } = option
  return {
    ...option,
    ...(paymentMethods !== undefined && { paymentMethods: parsePaymentMethods(paymentMethods) }),
    ...(executablePreviewFingerprints !== undefined && {
      executablePreviewFingerprints: parseExecutablePreviewFingerprints(executablePreviewFingerprints),
    }),
  }
}

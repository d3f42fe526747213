import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import type { NextAction } from '@/shared/payments/paymentMethods.ts'
import {
  classifyPaymentMethods,
  type PayableOffer,
  type PaymentMethodOption,
} from '@/shared/payments/paymentMethods.ts'

export interface PaymentMethodResolution {
  /** Only where there is something to choose. */
  paymentMethods?: PaymentMethodOption[]
  selectedPreviewFingerprint: string
  selectedPresentation: PaymentPresentation
  selectedNextAction: NextAction
}

/** How this offer is paid. A broken list of methods never stops a purchase: the offer's own way remains. */
export function resolvePaymentMethodSelection(preview: PayableOffer): PaymentMethodResolution {
  const { methods, selected } = methodsOf(preview)
  return {
    ...(methods && { paymentMethods: methods }),
    selectedPreviewFingerprint: selected.previewFingerprint,
    selectedPresentation: selected.presentation,
    selectedNextAction: selected.nextAction ?? preview.nextAction ?? { type: 'offer_checkout' },
  }
}

function methodsOf(preview: PayableOffer): {
  methods?: PaymentMethodOption[]
  selected: PaymentMethodOption
} {
  try {
    const selection = classifyPaymentMethods(preview)
    return selection.status === 'multi' ? selection : { selected: selection.selected }
  } catch {
    return { selected: preview }
  }
}

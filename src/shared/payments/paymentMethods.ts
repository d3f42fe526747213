/*
 * Checks the payment methods that the server attaches to an offer and settles which one applies.
 * The raw list stays unknown until parsePaymentMethods has validated it; classifyPaymentMethods
 * then tells apart no list, one method and several, and picks the selected one. Malformed data
 * throws PaymentMethodListError, so callers such as localCheckoutDecision must be ready to catch
 * it.
 */
import { hasExactKeys, hasKeys, isBoundedText, isOneOf } from '../values.ts'
import { isValidPaymentPresentation, type PaymentPresentation } from './PaymentPresentation.ts'

const MAX_FINGERPRINT = 80

export const NEXT_ACTION_TYPES = ['offer_checkout', 'mini_program_handoff'] as const
export interface NextAction {
  type: (typeof NEXT_ACTION_TYPES)[number]
}

/**
 * Exact keys: an action with anything besides its type is refused, and the whole list with it.
 */
export function isNextAction(value: unknown): value is NextAction {
  return hasExactKeys(value, ['type']) && isOneOf(NEXT_ACTION_TYPES, value.type)
}

export interface PaymentMethodOption {
  /** Stands for the priced offer; a checkout sends it back. */
  previewFingerprint: string
  presentation: PaymentPresentation
  /** Without one the payment continues here. */
  nextAction?: NextAction
}

export interface PayableOffer extends PaymentMethodOption {
  /** As the server sent them. */
  paymentMethods?: unknown
  selectedPreviewFingerprint?: string | null
}

/**
 * Checking status or showSelector narrows the type, so methods can be read only where there is a
 * choice to show.
 */
export type PaymentMethodSelection =
  | { status: 'default' | 'single'; showSelector: false; selected: PaymentMethodOption }
  | { status: 'multi'; showSelector: true; methods: PaymentMethodOption[]; selected: PaymentMethodOption }

export class PaymentMethodListError extends Error {
  override readonly name = 'PaymentMethodListError'
  readonly code = 'invalid_payment_methods'

  constructor(message = 'invalid paymentMethods projection') {
    super(message)
  }
}

export const isPreviewFingerprint = (value: unknown): value is string => isBoundedText(value, MAX_FINGERPRINT)

/**
 * All or nothing: one invalid entry rejects the list instead of being skipped, so no method
 * vanishes unnoticed.
 */
export function parsePaymentMethods(list: unknown): PaymentMethodOption[] {
  if (!Array.isArray(list) || list.length === 0 || !list.every(isPaymentMethod)) {
    throw new PaymentMethodListError()
  }
  return list.map(optionOf)
}

function isPaymentMethod(value: unknown): value is PaymentMethodOption {
  return (
    hasKeys(value, ['previewFingerprint', 'presentation'], ['nextAction']) &&
    isPreviewFingerprint(value.previewFingerprint) &&
    isValidPaymentPresentation(value.presentation) &&
    (value.nextAction === undefined || isNextAction(value.nextAction))
  )
}

/**
 * Copies just the option's own fields, so a whole offer can be passed in without its list and
 * selection leaking into the result. The nextAction key is left out when there is none, not set to
 * undefined.
 */
function optionOf({
  previewFingerprint,
  presentation,
  nextAction,
}: PaymentMethodOption): PaymentMethodOption {
  return { previewFingerprint, presentation, ...(nextAction && { nextAction }) }
}

/** The fingerprints that this client may check out itself; nothing when the offer doesn't say. */
export function parseExecutablePreviewFingerprints(list: unknown): string[] | undefined {
  // Undefined means the offer doesn't say; an empty array passes and allows nothing.
  if (list === undefined) return undefined
  if (!Array.isArray(list) || !list.every(isPreviewFingerprint)) {
    throw new PaymentMethodListError('invalid executablePreviewFingerprints')
  }
  return list
}

export function classifyPaymentMethods(offer: PayableOffer): PaymentMethodSelection {
  // Only undefined counts as no list; null goes on to the parser and throws.
  if (offer.paymentMethods === undefined) {
    return { status: 'default', showSelector: false, selected: optionOf(offer) }
  }
  const methods = parsePaymentMethods(offer.paymentMethods)
  const [first, ...others] = methods
  // The parser has already refused empty lists; this check narrows the type of first.
  if (!first) throw new PaymentMethodListError()
  if (others.length === 0) return { status: 'single', showSelector: false, selected: first }

  const chosen = offer.selectedPreviewFingerprint
  // Null, undefined or an empty selection takes the first method. With fp-a and fp-b listed,
  // "fp-b" picks the second and "fp-c" finds nothing and throws below.
  const selected = chosen ? methods.find(({ previewFingerprint }) => previewFingerprint === chosen) : first
  if (!selected) throw new PaymentMethodListError('selected payment method is not in the server list')
  return { status: 'multi', showSelector: true, methods, selected }
}

/**
 * Reports an unusable payment method list under one fixed code, whatever the message.
 */
export class PaymentMethodListError extends Error {
  override readonly name = 'PaymentMethodListError'
  readonly code = 'invalid_payment_methods'

  constructor(message = 'invalid paymentMethods projection') {
    super(message)
  }
}

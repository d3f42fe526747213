/** A channel sign-in that can go on only once the user has authorised their phone number. */
export class AuthPhoneRequiredError extends Error {
  override readonly name = 'AuthPhoneRequiredError'
  readonly loginTicket: string

  constructor(loginTicket: string) {
    super('phone authorization required')
    this.loginTicket = loginTicket
  }
}

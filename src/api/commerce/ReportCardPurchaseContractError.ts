/** The server answered something that must not be taken for an offer, a purchase or an unlocked report. */
export class ReportCardPurchaseContractError extends Error {
  override readonly name = 'ReportCardPurchaseContractError'
  readonly code: 'invalid_payload' | 'unsupported_schema_version'

  constructor(message: string, code: ReportCardPurchaseContractError['code'] = 'invalid_payload') {
    super(message)
    this.code = code
  }
}

/**
 * An `Error` told apart by its class and fixed `name`.
 */
export class ReportCardGiftContractError extends Error {
  override readonly name = 'ReportCardGiftContractError'
}

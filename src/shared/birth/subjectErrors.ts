import { HttpError } from '../HttpError.ts'
import { asPlainObject, isNonBlankString, isOneOf } from '../values.ts'

const BIRTH_ERROR_CODES = ['PROFILE_MINOR_BLOCKED', 'PROFILE_LUNAR_INVALID']

/** The server's own words about a label that is in use or not allowed. */
export function contactLabelErrorMessage(error: unknown): string | undefined {
  return serverMessage(error, [400, 409], code => code.startsWith('PROFILE_CONTACT_LABEL'))
}

/** The server's own words about a birth that it refused. */
export function profileBirthErrorMessage(error: unknown): string | undefined {
  return serverMessage(error, [400], code => isOneOf(BIRTH_ERROR_CODES, code))
}

function serverMessage(error: unknown, statuses: number[], isMeant: (code: string) => boolean) {
  if (!(error instanceof HttpError) || !isOneOf(statuses, error.status)) return undefined
  const { code, message } = asPlainObject(error.body) ?? {}
  return typeof code === 'string' && isMeant(code) && isNonBlankString(message) ? message : undefined
}

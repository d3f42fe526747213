import { HttpError } from '@/shared/HttpError.ts'
import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'

/** The code with which the server names a refusal. */
export function httpErrorBodyCode(error: unknown): string | null {
  return error instanceof HttpError ? bodyCode(error.body) : null
}

export function bodyCode(body: unknown): string | null {
  const code = asPlainObject(body)?.code
  return isText(code) ? code : null
}

/** The server's sentence, else the error's own words. */
export function httpErrorMessage({ body, message }: HttpError): string {
  const sentence = asPlainObject(body)?.message
  return isText(sentence) ? sentence : message
}

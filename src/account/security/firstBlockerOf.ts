import { asPlainObject, isNonBlankString } from '@/shared/values.ts'

/** Why an account can't be closed yet, in the server's words. */
export function firstBlockerOf(answer: unknown): string | null {
  const blockers = asPlainObject(answer)?.blockers
  const message = Array.isArray(blockers) ? asPlainObject(blockers[0])?.message : null
  return isNonBlankString(message) ? message : null
}

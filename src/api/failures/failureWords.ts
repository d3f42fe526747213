import { describeRequestError } from './describeRequestError.ts'

/** Programs speak of their failures in English: the user is told something else then. */
export const plainWords = (text: string | undefined, fallback: string) =>
  text && /\p{Script=Han}/u.test(text) ? text : fallback

export const failureWords = (error: unknown, fallback: string) =>
  plainWords(describeRequestError(error, fallback), fallback)

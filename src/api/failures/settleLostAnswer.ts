import { isNotFound } from '@/shared/HttpError.ts'
import { isRefusal } from './requestFailures.ts'

/** A request whose answer got lost may have been carried out: `isDone` looks before anybody is told of a failure. */
export async function settleLostAnswer(request: Promise<unknown>, isDone: () => Promise<boolean>) {
  try {
    await request
  } catch (failure) {
    // The browser itself may ask again when a line breaks: what it has just deleted isn't found then.
    const isRefused = isRefusal(failure) && !isNotFound(failure)
    if (isRefused || !(await isDone().catch(() => false))) throw failure
  }
}

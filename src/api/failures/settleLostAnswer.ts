import { isRefusal } from './requestFailures.ts'

/** A request whose answer got lost may have been carried out: `isDone` looks before anybody is told of a failure. */
export async function settleLostAnswer(request: Promise<unknown>, isDone: () => Promise<boolean>) {
  try {
    await request
  } catch (failure) {
    if (isRefusal(failure) || !(await isDone().catch(() => false))) throw failure
  }
}

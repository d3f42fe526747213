import { isRefusal } from './requestFailures.ts'

/** For what the server does only once, however often it is asked: an answer may have got lost on its way. */
export const sendTwice = <Answer>(send: () => Promise<Answer>): Promise<Answer> =>
  send().catch(error => {
    if (isRefusal(error)) throw error
    return send()
  })

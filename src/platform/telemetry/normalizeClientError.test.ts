/*
 * Lists values that can be thrown or rejected with, beside the message that each must give.
 */
import { expect, test } from 'vitest'
import { normalizeClientError } from './normalizeClientError.ts'

/**
 * An Error whose own message is empty, so that its name has to step in.
 */
const nameless = new Error('')
nameless.name = 'TypeError'
const circular: Record<string, unknown> = { n: 1 }
// JSON.stringify throws on this cycle, which leads to the "[unserializable]" form.
circular.self = circular
/**
 * nested(3) wraps the text in three objects, and the search reaches it at depth 3. With nested(5)
 * there is still an object at that depth, so the search gives up and the outermost value is
 * described.
 */
const nested = (depth: number): unknown => (depth === 0 ? 'deep' : { reason: nested(depth - 1) })

test.each<[string, unknown, string]>([
  ['an error', new Error('broke'), 'broke'],
  ['an error without a message', nameless, 'TypeError'],
  ['a text', 'broke', 'broke'],
  ['an empty text', '', 'non-error (string): <empty>'],
  ['null', null, 'non-error: null'],
  ['nothing', undefined, 'non-error: undefined'],
  ['a number', 7, 'non-error (number): 7'],
  ['a symbol', Symbol('x'), 'non-error (symbol)'],
  ['a rejection around an error', { reason: new Error('inner'), message: 'outer' }, 'inner'],
  [
    'a platform failure with its number',
    { errMsg: 'request:fail', errCode: 600 },
    'request:fail (errno 600)',
  ],
  ['an object with a message', { message: 'broke' }, 'broke'],
  ['reasons three levels deep', nested(3), 'deep'],
  [
    'reasons without end',
    nested(5),
    'non-error (Object): {"reason":{"reason":{"reason":{"reason":{"reason":"deep"}}}}}',
  ],
  ['a plain object', { Name: '李雷', n: 1 }, 'non-error (Object): {"Name":"[redacted]","n":1}'],
  ['an object without a prototype', Object.create(null), 'non-error (Object): {}'],
  ['an object that contains itself', circular, 'non-error (Object): [unserializable] [object Object]'],
])('%s', (_name, value, message) => {
  expect(normalizeClientError(value).message).toBe(message)
})

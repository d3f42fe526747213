/*
 * Checks the id's length, alphabet and time prefix; 32 carries into the second digit, giving "10".
 */
import { expect, test } from 'vitest'
import { newClientId } from './clientId.ts'

test('an id begins with its time in base 32 and ends in 16 random characters', () => {
  expect(newClientId(0)).toMatch(/^0{10}[0-9a-hjkmnp-tv-z]{16}$/)
  expect(newClientId(32)).toMatch(/^0{8}10/)
  expect(newClientId(32)).not.toBe(newClientId(32))
})

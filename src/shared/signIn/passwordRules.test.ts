/*
 * Covers the rule for new passwords, their rated strength, and the form's message together with
 * its readiness to submit.
 */
import { expect, test } from 'vitest'
import {
  canSubmitPassword,
  passwordFormError,
  passwordRuleMessage,
  passwordStrength,
} from './passwordRules.ts'

const LENGTH = '密码长度需 8–20 位'
const CHARACTERS = '密码不能包含空格或中文'
const MIXED = '密码需同时包含字母和数字'

test.each([
  ['abc 123', LENGTH],
  ['abcdefghij0123456789中', LENGTH],
  ['abcdefgh', MIXED],
  ['abcd 1234', CHARACTERS],
  ['abcd\u30001234', CHARACTERS],
  ['abcdefg1', null],
])('%j is answered with %s', (password, message) => {
  expect(passwordRuleMessage(password)).toBe(message)
})

// Eight characters need three kinds to be medium, twelve need two. Sixteen are strong even with
// lower-case letters alone.
test.each([
  ['abcdefg1', 'weak'],
  ['abcdefG1', 'medium'],
  ['abcdefghijk1', 'medium'],
  ['abcdefghijK1', 'strong'],
  ['abcdefghijklmnop', 'strong'],
])('%s is %s', (password, strength) => {
  expect(passwordStrength(password)).toBe(strength)
})

/**
 * A form that passes; each row below changes only what it tests.
 */
const form = { newPassword: 'tavik1234', confirm: 'tavik1234', currentPassword: 'old12345', isModify: true }

test.each([
  { name: 'a complete change', change: {}, error: '', ready: true },
  { name: 'nothing typed yet', change: { newPassword: '', confirm: '' }, error: '', ready: false },
  { name: 'no confirmation yet', change: { confirm: '' }, error: '', ready: false },
  { name: 'another confirmation', change: { confirm: 'tavik' }, error: '两次输入不一致', ready: false },
  {
    name: 'the current password again',
    change: { currentPassword: 'tavik1234', confirm: 'x' },
    error: '新密码不能与当前密码相同',
    ready: false,
  },
  { name: 'no current password', change: { currentPassword: '' }, error: '', ready: false },
  {
    name: 'a first password',
    change: { isModify: false, currentPassword: 'tavik1234' },
    error: '',
    ready: true,
  },
])('$name', ({ change, error, ready }) => {
  // Checked apart, because a form can be unready without a message, as when a field is still
  // empty.
  expect(passwordFormError({ ...form, ...change })).toBe(error)
  expect(canSubmitPassword({ ...form, ...change })).toBe(ready)
})

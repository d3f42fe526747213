/*
 * Checks the rules of the login form by running events through its reducer, without a page or a
 * server. The cases cover how a number survives a change of region or mode, and when codes and
 * error messages come and go.
 */
import { expect, test } from 'vitest'
import { INITIAL_LOGIN_FORM, type LoginFormEvent, loginFormReducer } from './loginForm.ts'

/**
 * Plays the events in order, starting from the untouched form on each call.
 */
const after = (...events: LoginFormEvent[]) => events.reduce(loginFormReducer, INITIAL_LOGIN_FORM)

/**
 * The server's answer with CN and SG as the regions it serves. Tests vary just the default.
 */
const regions = (defaultRegion: string): LoginFormEvent => ({
  type: 'regionsAnswered',
  input: {
    config: {
      supportedPhoneRegions: [
        { regionCode: 'CN', callingCode: '+86' },
        { regionCode: 'SG', callingCode: '+65' },
      ],
      popularRegions: ['SG'],
      defaultRegion,
    },
  },
})
const phone = (text: string): LoginFormEvent => ({ type: 'phoneTyped', text })
/**
 * Laos is not in that answer, so it stands for a region without codes.
 */
const laos: LoginFormEvent = { type: 'regionChosen', binding: { regionCode: 'LA', callingCode: '+856' } }

test('a number typed early stays, unless the server moves the form to another region', () => {
  // The spaces go, and CN as default leaves the form where it was.
  expect(after(phone('138 0000 0001'), regions('CN')).phone).toBe('13800000001')
  expect(after(phone('138 0000 0001'), regions('SG'))).toMatchObject({ phone: '', region: { region: 'SG' } })
})

test('a pasted number loses the calling code that stands beside the field, not its last digits', () => {
  expect(after(phone(' +86 138 0000 0001')).phone).toBe('13800000001')
})

// The number survives the server's answer in password mode and is dropped on the switch to codes.
// The form then lands on SG, the popular region, although the answer's default is CN.
test('a region chosen for a password login gives way where no code can be sent to it', () => {
  const inPasswordMode = after(
    { type: 'modeChosen', mode: 'password' },
    laos,
    phone('2023456789'),
    regions('CN'),
  )
  expect(inPasswordMode).toMatchObject({ phone: '2023456789', region: { region: 'LA', callingCode: '+856' } })

  const inCodeMode = loginFormReducer(inPasswordMode, { type: 'modeChosen', mode: 'otp' })
  expect(inCodeMode).toMatchObject({ phone: '', region: { region: 'SG', callingCode: '+65' } })
})

test('another region cuts a number that is too long for it', () => {
  const hongKong: LoginFormEvent = {
    type: 'regionChosen',
    binding: { regionCode: 'HK', callingCode: '+852' },
  }
  // Ten digits become eight: "2025550123" keeps its beginning, "20255501".
  expect(after(phone('2025550123'), hongKong).phone).toBe('20255501')
})

test('a refused password is explained until something is typed or the mode changes', () => {
  const refused: LoginFormEvent = { type: 'passwordRefused', message: '不对', hint: 'use_otp' }
  expect(after(refused)).toMatchObject({ passwordError: '不对', attemptHint: 'use_otp' })
  // 70 letters are cut to 64. Typing a password clears the error but leaves the hint standing.
  expect(after(refused, { type: 'passwordTyped', text: 'a'.repeat(70) })).toMatchObject({
    password: 'a'.repeat(64),
    passwordError: '',
    attemptHint: 'use_otp',
  })
  // A typed number and a change of mode clear both.
  for (const event of [phone('1'), { type: 'modeChosen', mode: 'otp' } as const])
    expect(after(refused, event)).toMatchObject({ passwordError: '', attemptHint: null })
})

test('a code that comes with the answer is filled in, an empty one is not', () => {
  const typed: LoginFormEvent = { type: 'otpTyped', text: '12' }
  // The space is removed, and the code replaces the "12" already typed.
  expect(after(typed, { type: 'codeSent', devCode: '123 456' }).otp).toBe('123456')
  expect(after(typed, { type: 'codeSent', devCode: '' }).otp).toBe('12')
})

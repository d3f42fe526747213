import { sanitizeOtp, sanitizeOtpOrNull } from '@/shared/signIn/otpRules.ts'
import { sanitizePhoneDigits } from '@/shared/signIn/phoneRules.ts'
import type { LoginAttemptHint } from './loginRefusals.ts'
import {
  INITIAL_PHONE_REGION_STATE,
  isServedRegion,
  type PhoneRegionBinding,
  type PhoneRegionState,
  type RegionInput,
  resolvePhoneRegionState,
} from './phoneRegionState.ts'

const PASSWORD_INPUT_MAX_LENGTH = 64

export type LoginMode = 'otp' | 'password'

/** What the visitor has typed and chosen. The fields of the mode that isn't shown keep their values. */
export interface LoginForm {
  mode: LoginMode
  /** National number, digits only. */
  phone: string
  otp: string
  password: string
  passwordError: string
  attemptHint: LoginAttemptHint | null
  region: PhoneRegionState
  isRegionChosen: boolean
}

export const INITIAL_LOGIN_FORM: LoginForm = {
  mode: 'otp',
  phone: '',
  otp: '',
  password: '',
  passwordError: '',
  attemptHint: null,
  region: INITIAL_PHONE_REGION_STATE,
  isRegionChosen: false,
}

export type LoginFormEvent =
  | { type: 'phoneTyped' | 'otpTyped' | 'passwordTyped'; text: string }
  | { type: 'modeChosen'; mode: LoginMode }
  | { type: 'regionChosen'; binding: PhoneRegionBinding }
  | { type: 'regionsRequested' }
  | { type: 'regionsAnswered'; input: RegionInput }
  /** Test systems send the code along with the answer. */
  | { type: 'codeSent'; devCode?: string }
  | { type: 'passwordSent' }
  | { type: 'passwordRefused'; message: string; hint: LoginAttemptHint | null }

/** Numbers are often pasted as "+86 138…"; with the code in front they would lose their last digits. */
function withoutCallingCode(text: string, { callingCode }: PhoneRegionState): string {
  const number = text.trim()
  return number.startsWith(callingCode) ? number.slice(callingCode.length) : text
}

export function loginFormReducer(form: LoginForm, event: LoginFormEvent): LoginForm {
  switch (event.type) {
    case 'phoneTyped':
      return {
        ...form,
        phone: sanitizePhoneDigits(withoutCallingCode(event.text, form.region), form.region.region),
        passwordError: '',
        attemptHint: null,
      }
    case 'otpTyped':
      return { ...form, otp: sanitizeOtp(event.text) }
    case 'passwordTyped':
      return { ...form, password: event.text.slice(0, PASSWORD_INPUT_MAX_LENGTH), passwordError: '' }
    case 'modeChosen':
      return onlyServedRegion({ ...form, mode: event.mode, passwordError: '', attemptHint: null })
    case 'regionChosen': {
      const { regionCode, callingCode } = event.binding
      return {
        ...form,
        phone: sanitizePhoneDigits(form.phone, regionCode),
        region: { ...form.region, region: regionCode, callingCode },
        isRegionChosen: true,
      }
    }
    case 'regionsRequested':
      if (form.region.status === 'available') return form
      // Why there was none stays to be read until the answer: the form must not jump up and down.
      return { ...form, region: { ...form.region, status: 'loading' } }
    case 'regionsAnswered':
      return withRegions(form, event.input)
    case 'codeSent':
      return { ...form, otp: sanitizeOtpOrNull(event.devCode) || form.otp }
    case 'passwordSent':
      return { ...form, passwordError: '' }
    case 'passwordRefused':
      return { ...form, passwordError: event.message, attemptHint: event.hint }
  }
}

function withRegions(form: LoginForm, input: RegionInput): LoginForm {
  const { state, regionReplaced } = resolvePhoneRegionState(form.region, input, {
    preserveIdentity: form.mode === 'password',
    ...(form.isRegionChosen && { identityLocked: true }),
  })
  return { ...form, region: state, phone: regionReplaced ? '' : form.phone }
}

/** A region chosen for a password login may have no codes: the server's favourite takes its place. */
function onlyServedRegion(form: LoginForm): LoginForm {
  const { status, bindings, popular } = form.region
  if (form.mode !== 'otp' || status !== 'available' || isServedRegion(form.region)) return form
  return withRegions(form, {
    config: {
      defaultRegion: popular[0] ?? bindings[0]?.regionCode,
      popularRegions: [...popular],
      supportedPhoneRegions: [...bindings],
    },
  })
}

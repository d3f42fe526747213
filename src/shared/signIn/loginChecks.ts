import { isValidPhoneNumber } from 'libphonenumber-js/max'
import { isValidOtp } from './otpRules.ts'
import { meetsPasswordLoginLength } from './passwordRules.ts'

// The numbering plans of all regions weigh more than the login page: load this file when that page is drawn.

type Region = Parameters<typeof isValidPhoneNumber>[1]

interface Phone {
  phone: string
  region: string
}

/** `phone` is a national number, without the calling code. */
export function isValidPhoneForRegion(phone: string, region = 'CN'): boolean {
  try {
    return isValidPhoneNumber(phone, region as Region)
  } catch {
    return false
  }
}

export function canSendOtp({ phone, region, cooldownSeconds }: Phone & { cooldownSeconds: number }): boolean {
  return cooldownSeconds <= 0 && isValidPhoneForRegion(phone, region)
}

export function canVerifyOtp({ phone, region, otp }: Phone & { otp: string }): boolean {
  return isValidOtp(otp) && isValidPhoneForRegion(phone, region)
}

export function canPasswordLogin({ phone, region, password }: Phone & { password: string }): boolean {
  return meetsPasswordLoginLength(password) && isValidPhoneForRegion(phone, region)
}

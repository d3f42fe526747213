/**
 * Cleaning lets a code be short while it is typed; the check takes exactly six ASCII digits.
 */
const OTP_LENGTH = 6

export function isValidOtp(text: string): boolean {
  return /^[0-9]{6}$/.test(text)
}

export function sanitizeOtp(text: string): string {
  return text.replace(/[^0-9]/g, '').slice(0, OTP_LENGTH)
}

export function sanitizeOtpOrNull(text: string | null | undefined): string | null {
  return text ? sanitizeOtp(text) : null
}

import type { AuthResponse } from '@/shared/AuthSession.ts'
import { isPositiveIntegerText } from '@/shared/values.ts'
import { registerPersonalData } from '@/state/logout.ts'

interface SignupCreditsNotice {
  credits: string
}

let notice: SignupCreditsNotice | undefined
registerPersonalData(() => {
  notice = undefined
})

/** Keeps the credits of a new account for the first page that can tell about them. */
export function rememberSignupCredits({ isNewUser, signupGrantedCredits }: AuthResponse): boolean {
  if (!isNewUser || !isPositiveIntegerText(signupGrantedCredits)) return false
  notice = { credits: signupGrantedCredits }
  return true
}

/** Tells it once. */
export function consumeSignupCreditsNotice(): SignupCreditsNotice | undefined {
  const current = notice
  notice = undefined
  return current
}

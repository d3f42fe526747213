// For hosts that know their user. Here everybody signs in on the login page.
import { AuthPhoneRequiredError } from '@/platform/AuthPhoneRequiredError.ts'
import type { AuthChannelSignIn } from '@/platform/authChannel.ts'

export type LoginAttemptResult<Credential> =
  | { kind: 'authed'; credential: Credential }
  | { kind: 'need_phone'; loginTicket: string }
  | { kind: 'error'; message: string }

/** Signs in through the surrounding app. Never rejects: every failure is an outcome the page can show. */
export async function attemptLogin<Credential>(
  signIn: (params: AuthChannelSignIn) => Credential | Promise<Credential>,
  inviteCode?: string | null,
  shareToken?: string | null,
  referralOptOut?: boolean,
  giftToken?: string | null,
): Promise<LoginAttemptResult<Credential>> {
  try {
    const credential = await signIn({
      ...(inviteCode && { inviteCode }),
      ...(shareToken && { shareToken }),
      ...(giftToken && { giftToken }),
      ...(referralOptOut === true && { referralOptOut }),
    })
    return { kind: 'authed', credential }
  } catch (failure) {
    if (failure instanceof AuthPhoneRequiredError)
      return { kind: 'need_phone', loginTicket: failure.loginTicket }
    const message = failure instanceof Error ? failure.message : ''
    return { kind: 'error', message: message || '登录失败，请重试或用短信验证码登录' }
  }
}

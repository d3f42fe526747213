import { notImplemented } from './notImplemented.ts'

export interface AuthChannelSignIn {
  inviteCode?: string | null
  shareToken?: string | null
  giftToken?: string | null
  referralOptOut?: boolean
  loginTicket?: string
  phoneCode?: string
}

/** Signs in through the surrounding app's own account. A browser has none: each call throws. */
export interface AuthChannel {
  signIn(params?: AuthChannelSignIn): unknown
  current(): unknown
  signOut(): unknown
}

export const authChannel: AuthChannel = {
  signIn: () => notImplemented('AuthChannel.signIn (h5)'),
  current: () => notImplemented('AuthChannel.current (h5)'),
  signOut: () => notImplemented('AuthChannel.signOut (h5)'),
}

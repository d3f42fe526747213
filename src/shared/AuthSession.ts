/** The login session as the server hands it out, at a login and at each refresh. */
export interface AuthSession {
  accessToken: string
  refreshToken: string
  actor: {
    tavikUserId: string
    /** The organisation the account belongs to. */
    boundOrgId: string | null
  }
}

/** The answer to a successful login. */
export interface AuthResponse {
  session: AuthSession
  isNewUser?: boolean
  /** Credits given at sign-up, as digits. */
  signupGrantedCredits?: string
}

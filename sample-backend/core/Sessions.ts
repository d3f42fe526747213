/*
 * Gives out pairs of random tokens and finds the phone behind them, using two maps in memory.
 * Expiry is judged at lookup, so tokens that have run out stay in their map until expireAccess or
 * closeAll removes them. useRefresh makes no new pair; that takes a call to open.
 */
import { randomBytes } from 'node:crypto'
import { clock } from '@/shared/clock.ts'

const ACCESS_TOKEN_LIFE_MS = 2 * 60 * 60_000
/** A reload may lose the answer that held the new refresh token: the old one stays good this long. */
const PREVIOUS_REFRESH_LIFE_MS = 60_000

interface Token {
  phone: string
  goodUntil: number
}

export type Sessions = ReturnType<typeof createSessions>

export function createSessions() {
  const accessTokens = new Map<string, Token>()
  const refreshTokens = new Map<string, Token>()

  // Unknown and expired tokens both give null, and a token is already expired at the exact moment
  // of goodUntil.
  const phoneOf = (token: Token | undefined) => (token && token.goodUntil > clock.now() ? token.phone : null)

  const dropOf = (tokens: Map<string, Token>, phone: string) => {
    for (const [text, token] of tokens) if (token.phone === phone) tokens.delete(text)
  }

  return {
    open(phone: string) {
      const accessToken = `at-${randomBytes(18).toString('hex')}`
      const refreshToken = `rt-${randomBytes(18).toString('hex')}`
      accessTokens.set(accessToken, { phone, goodUntil: clock.now() + ACCESS_TOKEN_LIFE_MS })
      // Without a time limit until its first use, when useRefresh sets one.
      refreshTokens.set(refreshToken, { phone, goodUntil: Number.POSITIVE_INFINITY })
      return { accessToken, refreshToken }
    },
    phoneOfAccess: (text: string) => phoneOf(accessTokens.get(text)),
    /** Answers whose refresh token it is, and lets it run out. */
    useRefresh(text: string) {
      const token = refreshTokens.get(text)
      const phone = phoneOf(token)
      // The minimum keeps repeated use from stretching the minute: used at 0 s and again at 40 s,
      // the token still ends at 60 s, not at 100 s.
      if (token) token.goodUntil = Math.min(token.goodUntil, clock.now() + PREVIOUS_REFRESH_LIFE_MS)
      return phone
    },
    // Refresh tokens stay, so the client can still get back in with one.
    expireAccess: (phone: string) => dropOf(accessTokens, phone),
    closeAll(phone: string) {
      dropOf(accessTokens, phone)
      dropOf(refreshTokens, phone)
    },
  }
}

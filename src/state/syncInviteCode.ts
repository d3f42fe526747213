import type { InviteCode } from '@/api/inviteEndpoints.ts'

interface InviteCodeSource {
  getMyInviteCode(): Promise<InviteCode | null>
  createInviteCode(): Promise<InviteCode>
  setCode(code: string | null): void
  currentToken(): string | null
}

/** Keeps the invite code that of the signed-in user; the first login of an account makes one. */
export async function syncInviteCode(token: string | null, source: InviteCodeSource) {
  if (!token) return source.setCode(null)
  // An answer may arrive after a logout, or for the person before.
  const isSuperseded = () => source.currentToken() !== token
  try {
    let invite = await source.getMyInviteCode()
    if (isSuperseded()) return
    if (!invite?.code) invite = await source.createInviteCode()
    if (!isSuperseded()) source.setCode(invite.code)
  } catch {
    // Sharing works without a code.
  }
}

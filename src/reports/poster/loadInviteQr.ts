import { inviteLink } from '@/platform/inviteLink.ts'
import { sleep } from '@/shared/clock.ts'
import { useInviteStore } from '@/state/inviteStore.ts'
import { loadInviteCode } from '@/state/syncInviteCode.ts'
import { encodeQr, type QrModules } from './qrModules.ts'

/** The QR code of the user's invite link, or what it failed at. */
export type InviteQr = { qr: QrModules; failure: null } | { qr: null; failure: 'code' | 'encode' }

/** While a poster is made, nothing else can be done. */
const CODE_PATIENCE_MS = 10_000

/** Never rejects: a poster is worth having without its code. `page` names the caller in the log. */
export async function loadInviteQr(page: string): Promise<InviteQr> {
  const log = (what: string, error: unknown) => console.error(`[${page}] ${what}`, error)
  const known = useInviteStore.getState().code
  const asked = known || loadInviteCode().catch(error => log('取邀请码失败', error))
  const code = await Promise.race([asked, sleep(CODE_PATIENCE_MS)])
  if (!code) return { qr: null, failure: 'code' }
  try {
    return { qr: encodeQr(inviteLink(code), 'Q'), failure: null }
  } catch (error) {
    log('二维码编码失败', error)
    return { qr: null, failure: 'encode' }
  }
}

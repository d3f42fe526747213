import { settings } from '@config/settings'

interface Identity {
  avatarUrl?: string | null
  avatarRef?: string | null
}

/** The picture of an account; none when its address can't be shown. */
export function resolveIdentityAvatarUrl(
  identity: Identity | null | undefined,
  apiBase?: string,
): string | undefined {
  const url = identity?.avatarUrl?.trim()
  const ref = identity?.avatarRef?.trim()
  const shown = url || (ref && !DRIVE_REFERENCE_PATTERN.test(ref) ? ref : '')
  return shown && isDisplayableImageUrl(shown) ? resolveRelativeMediaUrl(shown, apiBase) : undefined
}

const DRIVE_REFERENCE_PATTERN = /^(drive|lumo|tavik-drive):/i

export function isDisplayableImageUrl(url: string): boolean {
  return /^(https?:\/\/|\/|blob:|data:|wxfile:\/\/|file:\/\/)/.test(url)
}

/** The app isn't served by the API: an address from its root needs the API's origin. */
export function resolveRelativeMediaUrl(url: string, apiBase = settings.apiOrigin): string {
  const address = url.trim()
  if (!address.startsWith('/') || address.startsWith('//')) return url
  const [origin] = /^https?:\/\/[^/]+/i.exec(apiBase.trim()) ?? []
  return origin ? origin + address : url
}

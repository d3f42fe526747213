import { decodeLeniently } from '@/shared/decodeLeniently.ts'
import { NOT_FOUND_PAGE_PATH, SHARED_REPORT_PAGE_PATH } from '@/shared/pagePaths.ts'

/** A share link leads to its report, any other unknown address to the not-found page. */
export const pageForUnknownPath = (url: string) => sharePathToSharedReportUrl(url) ?? NOT_FOUND_PAGE_PATH

/** Share links read "/share/<token>", with an optional `view`. */
export function sharePathToSharedReportUrl(url: string): string | null {
  const token = /^\/?share\/([^/?#]+)/.exec(url)?.[1]
  if (!token) return null
  const view = /[?&]view=(lite|pro)\b/.exec(url)?.[1]
  const query = `?t=${encodeURIComponent(decodeLeniently(token))}`
  return SHARED_REPORT_PAGE_PATH + query + (view ? `&view=${view}` : '')
}

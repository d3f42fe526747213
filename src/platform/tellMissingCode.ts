import { startAfresh } from '@/pagestack/startAfresh.ts'
import { clock } from '@/shared/clock.ts'
import { notifier } from './notifier.ts'

const RELOAD_TEXT = '没能打开。再试一次会重新载入，没发出的话请先发出'
/** A second tap on a slow line, or of a double tap, comes before anyone has read the offer. */
const READ_AFTER_MS = 1000
const FORGOTTEN_AFTER_MS = 60_000

let offeredAtMs = Number.NEGATIVE_INFINITY

/**
 * For a tap whose code didn't arrive; `text` tells of the network. With the server in reach, a new release has probably
 * taken the old files away, and only a fresh start finds the new ones. Another try brings it: unsent pictures and
 * recordings end with it.
 */
export async function tellMissingCode(text: string, tappedAtMs: number) {
  const sinceOffer = tappedAtMs - offeredAtMs
  notifier.toast(text)
  const page = await fetch(location.href, { cache: 'no-store' }).catch(() => null)
  if (!page?.ok) return
  if (sinceOffer > READ_AFTER_MS && sinceOffer < FORGOTTEN_AFTER_MS) return startAfresh()
  offeredAtMs = clock.now()
  notifier.toast(RELOAD_TEXT, { duration: 5000 })
}

import { prefersStillness } from '@/pagestack/prefersStillness.ts'
import { clock } from '@/shared/clock.ts'
import { MESSAGE_SCROLL_ID } from './listElementIds.ts'

const GLIDE_MS = 220
/** More than this isn't growth but another view. */
const MAX_GLIDE_PX = 400
/** Lines that follow each other faster than this flow by themselves. */
const MIN_PAUSE_MS = 150

/**
 * What comes at the newest end pushes the conversation up: it glides there instead of jumping. `rows` is the part
 * that grows, in the content of the scrolling element.
 */
export function glideOnGrowth(rows: HTMLDivElement): () => void {
  const content = rows.parentElement
  const list = rows.closest(`#${MESSAGE_SCROLL_ID}`)
  if (!content || !list || prefersStillness()) return () => {}

  /** One that neither end of the list changes, and the height from it to the newest end. */
  let row: HTMLElement | undefined
  let height = 0
  let overflow = 0
  let pushedAt = 0
  let glide: Animation | null = null
  let glidePx = 0

  /** How far the conversation has moved since the last time because something below it has grown. */
  function pushedPx(): number {
    const grownPx = row?.isConnected ? heightFrom(row) - height : 0
    const overflowBefore = overflow
    row = rows.children[rows.children.length >> 1] as HTMLElement | undefined
    height = row ? heightFrom(row) : 0
    overflow = list ? list.scrollHeight - list.clientHeight : 0
    // Where there is room left, nothing is pushed.
    return grownPx > 0 ? Math.min(grownPx, overflow) : Math.max(grownPx, -overflowBefore)
  }
  const heightFrom = ({ offsetTop }: HTMLElement) => rows.offsetTop + rows.offsetHeight - offsetTop

  const observer = new ResizeObserver(() => {
    const pushed = pushedPx()
    if (pushed === 0) return
    const pauseMs = clock.now() - pushedAt
    pushedAt += pauseMs
    if (pauseMs < MIN_PAUSE_MS || Math.abs(pushed) > MAX_GLIDE_PX || list.scrollTop !== 0) return
    glidePx = pushed + glidePx * (1 - (glide?.effect?.getComputedTiming().progress ?? 1))
    glide?.cancel()
    glide = content.animate([{ transform: `translateY(${glidePx}px)` }, { transform: 'none' }], {
      duration: GLIDE_MS,
      easing: 'cubic-bezier(0.22, 0.61, 0.36, 1)',
    })
  })
  observer.observe(rows)
  return () => observer.disconnect()
}

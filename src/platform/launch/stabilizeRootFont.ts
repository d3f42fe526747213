import { clock } from '@/shared/clock.ts'

declare global {
  interface Window {
    __tavikH5RootFontStabilized__?: boolean
  }
}

/** A web view may settle its size only after the first paint: the root font is measured again meanwhile. */
export function stabilizeRootFont() {
  remeasureRepeatedly()
  if (window.__tavikH5RootFontStabilized__) return
  window.__tavikH5RootFontStabilized__ = true

  if (document.readyState === 'loading') {
    document.addEventListener('DOMContentLoaded', remeasureRepeatedly, { once: true })
  } else {
    remeasureRepeatedly()
  }
  window.addEventListener('load', remeasureRepeatedly, { once: true })
}

/** The page's root-font script listens for this event. */
const remeasure = () => void window.dispatchEvent(new Event('resize'))

function remeasureRepeatedly() {
  remeasure()
  clock.frame(remeasure)
  clock.after(0, remeasure)
  clock.after(120, remeasure)
}

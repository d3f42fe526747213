import { createRoot, type Root } from 'react-dom/client'
import { NativeUpdateOverlay } from './NativeUpdateOverlay.tsx'

let overlay: { element: HTMLElement; root: Root } | null = null

/** Draws beside the pages, in a root of its own: a page that breaks can't take the update with it. */
export function mountNativeUpdateOverlay() {
  if (!overlay) {
    const element = document.createElement('div')
    element.dataset.tavikNativeAppUpdateOverlay = 'true'
    document.body.append(element)
    overlay = { element, root: createRoot(element) }
    overlay.root.render(<NativeUpdateOverlay />)
  }
  return {
    stop() {
      overlay?.root.unmount()
      overlay?.element.remove()
      overlay = null
    },
  }
}

import { useEffect, useRef } from 'react'
import { useDoubleTapGuard } from './doubleTaps.ts'

const FOCUSABLE = ':is(input, textarea, button, a[href], [tabindex="0"]):not(:disabled)'

interface Layer {
  panel: HTMLElement
  goBack(): boolean
}

/** The open layers in the order in which they opened. */
const openLayers: Layer[] = []

/** A layer on a covered page is open, but nobody can see it. */
const topLayer = () => openLayers.findLast(({ panel }) => !panel.closest('[inert]'))

/** What the phone's back button does first. False when the press is for the pages. */
export const goBackInLayers = () => topLayer()?.goBack() ?? false

/**
 * For what is open on a page, and closes before it: Escape and the phone's back button close the layer on top.
 * `panel` is null while the layer is closed. Without `onClose` it can't close now, and keeps the press.
 * `onPhoneBack` is for a layer where the phone's button means something else; false leaves the page.
 */
export function useOpenLayer(panel: HTMLElement | null, onClose?: () => void, onPhoneBack?: () => boolean) {
  const latest = useRef({ onClose, onPhoneBack })
  useEffect(() => {
    latest.current = { onClose, onPhoneBack }
  })

  useEffect(() => {
    if (!panel) return
    const close = () => latest.current.onClose?.()
    const layer = {
      panel,
      goBack() {
        const { onPhoneBack } = latest.current
        if (onPhoneBack) return onPhoneBack()
        close()
        return true
      },
    }
    function handleKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return
      if (topLayer() !== layer) return
      event.preventDefault()
      close()
    }
    openLayers.push(layer)
    document.addEventListener('keydown', handleKeyDown)
    return () => {
      document.removeEventListener('keydown', handleKeyDown)
      openLayers.splice(openLayers.indexOf(layer), 1)
    }
  }, [panel])
}

/** Like `useOpenLayer`, for a layer over the page: the focus moves in and later returns, and Tab stays inside. */
export function useModalKeys(panel: HTMLElement | null, onClose?: () => void, onPhoneBack?: () => boolean) {
  useOpenLayer(panel, onClose, onPhoneBack)
  useDoubleTapGuard(panel)

  useEffect(() => {
    if (!panel) return
    const focusedBefore = document.activeElement
    if (!panel.contains(focusedBefore)) panel.focus({ preventScroll: true })

    function handleTab(event: KeyboardEvent) {
      if (event.key === 'Tab' && !event.defaultPrevented && topLayer()?.panel === panel) {
        keepFocusInside(panel, event)
      }
    }
    document.addEventListener('keydown', handleTab)

    return () => {
      document.removeEventListener('keydown', handleTab)
      const isFocusFree = document.activeElement === document.body || panel.contains(document.activeElement)
      if (isFocusFree && focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true })
    }
  }, [panel])
}

function keepFocusInside(panel: HTMLElement, event: KeyboardEvent) {
  const stops = [...panel.querySelectorAll<HTMLElement>(FOCUSABLE)]
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
  const isInside = panel.contains(document.activeElement)
  if (isInside && from && document.activeElement !== from && document.activeElement !== panel) return
  event.preventDefault()
  to?.focus()
}

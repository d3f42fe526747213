import { useEffect, useRef } from 'react'

const FOCUSABLE = ':is(input, textarea, button, a[href], [tabindex="0"]):not(:disabled)'

/** The open layers in the order in which they opened. */
const openPanels: HTMLElement[] = []

/**
 * What a keyboard expects of a layer over the page: the focus moves in and later returns, Tab stays inside, and
 * Escape closes the layer on top. `panel` is null while the layer is closed.
 */
export function useModalKeys(panel: HTMLElement | null, onClose?: () => void) {
  const latestClose = useRef(onClose)
  useEffect(() => {
    latestClose.current = onClose
  })

  useEffect(() => {
    if (!panel) return
    const focusedBefore = document.activeElement
    openPanels.push(panel)
    if (!panel.contains(focusedBefore)) panel.focus({ preventScroll: true })

    function handleKeyDown(event: KeyboardEvent) {
      if (event.defaultPrevented || event.isComposing || topPanel() !== panel) return
      if (event.key === 'Tab') keepFocusInside(panel, event)
      if (event.key !== 'Escape') return
      event.preventDefault()
      latestClose.current?.()
    }
    document.addEventListener('keydown', handleKeyDown)

    return () => {
      document.removeEventListener('keydown', handleKeyDown)
      openPanels.splice(openPanels.indexOf(panel), 1)
      const isFocusFree = document.activeElement === document.body || panel.contains(document.activeElement)
      if (isFocusFree && focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true })
    }
  }, [panel])
}

/** A layer on a covered page is open, but nobody can see it. */
const topPanel = () => openPanels.findLast(panel => !panel.closest('[inert]'))

function keepFocusInside(panel: HTMLElement, event: KeyboardEvent) {
  const stops = [...panel.querySelectorAll<HTMLElement>(FOCUSABLE)]
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
  const isInside = panel.contains(document.activeElement)
  if (isInside && from && document.activeElement !== from && document.activeElement !== panel) return
  event.preventDefault()
  to?.focus()
}

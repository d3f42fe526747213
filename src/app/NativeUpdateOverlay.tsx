/*
 * Shows what the update checks report: a hard notice as the gate, another as the banner. A check
 * sets the notice, a dismissal clears it and remembers its build, and opening the update leaves it
 * standing. The component is mounted once in a React root of its own, held in a module variable
 * that all mounts share, so one stop ends it for everybody.
 */
import { useEffect, useRef, useState } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import type { NativeUpdateNotice } from '@/platform/ota/nativeManifest.ts'
import { startNativeUpdateChecks } from '@/platform/ota/startNativeUpdateChecks.ts'
import { nativeShell } from '@/platform/shell/nativeShell.ts'
import { NativeUpdateBanner } from './NativeUpdateBanner.tsx'
import { NativeUpdateGate } from './NativeUpdateGate.tsx'

/**
 * Platform ios with build 42 gives ios.42, so a dismissal covers that build alone and the next one
 * is suggested again.
 */
const dismissalKey = ({ platform, latestBuild }: NativeUpdateNotice) => `${platform}.${latestBuild}`

/** Suggests a newer app, or shuts out one that is too old. */
export function NativeUpdateOverlay() {
  const [notice, setNotice] = useState<NativeUpdateNotice | null>(null)
  const [isOpening, setIsOpening] = useState(false)
  // A ref, because the handler below is made once and must still read the latest value. It is
  // forgotten when the component unmounts.
  const dismissed = useRef<string | null>(null)

  useEffect(() => {
    const handleNotice = (next: NativeUpdateNotice) => {
      if (next.kind === 'hard' || dismissalKey(next) !== dismissed.current) setNotice(next)
    }
    // Takes down a gate only; a banner on show stays.
    const openGate = () => setNotice(shown => (shown?.kind === 'hard' ? null : shown))
    return startNativeUpdateChecks(handleNotice, openGate).stop
  }, [])

  if (!notice) return null
  const { upgradeUrl } = notice

  async function openUpgrade(url: string) {
    if (isOpening) return
    setIsOpening(true)
    // A failed opening is swallowed, so that isOpening falls back to false and the user can try
    // again.
    await nativeShell.openExternalUrl(url).catch(() => {})
    setIsOpening(false)
  }

  function handleDismiss(dismissedNotice: NativeUpdateNotice) {
    dismissed.current = dismissalKey(dismissedNotice)
    setNotice(null)
  }

  const onUpgrade = upgradeUrl ? () => void openUpgrade(upgradeUrl) : undefined
  return notice.kind === 'hard' ? (
    <NativeUpdateGate notice={notice} isOpening={isOpening} onUpgrade={onUpgrade} />
  ) : (
    <NativeUpdateBanner onUpgrade={onUpgrade} onDismiss={() => handleDismiss(notice)} />
  )
}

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

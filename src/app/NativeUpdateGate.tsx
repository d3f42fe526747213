/*
 * Draws the full-screen dialog for an app that must be updated before it can be used further. The
 * notice supplies the version and the release notes, onUpgrade opens the update, and isOpening
 * locks the button meanwhile. Its only state is its own element, which the modal keys need; the
 * parent decides when it goes.
 */
import { useState } from 'react'
import type { NativeUpdateNotice } from '@/platform/ota/nativeManifest.ts'
import { Button } from '@/ui/Button.tsx'
import { riseInClass } from '@/ui/classRecipes.ts'
import { useModalKeys } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { leaveApp } from './backButton.ts'
import { NativeUpdateLogo } from './NativeUpdateLogo.tsx'

interface NativeUpdateGateProps {
  notice: NativeUpdateNotice
  isOpening: boolean
  /**
   * Without it no button is drawn, and the gate only informs.
   */
  onUpgrade?: () => void
}

/** Covers the whole app, and has no way out but the update. Toasts stay visible above it. */
export function NativeUpdateGate({ notice, isOpening, onUpgrade }: NativeUpdateGateProps) {
  // State and not a ref: the element exists only after the first render, and setting it renders
  // again, so that useModalKeys gets the panel in place of null.
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  // Handed over where another dialog would close itself. leaveApp counts as a press on the first
  // page: the first one asks, and another within 1800 ms leaves the app.
  useModalKeys(panel, leaveApp)
  // An empty latestVersionName gives way to the build number, but releaseNotes gives way only when
  // null or undefined: an empty text is shown as it is.
  const { latestVersionName, latestBuild, releaseNotes } = notice

  return (
    <div
      {...testIdProps('native-update.gate')}
      ref={setPanel}
      role="dialog"
      aria-modal="true"
      aria-label="请先更新塔维"
      tabIndex={-1}
      className="fixed inset-0 z-180 flex animate-mask-in items-center justify-center bg-paper px-24 py-[calc(env(safe-area-inset-top,0px)+24px)] outline-none"
    >
      <div
        className={`flex max-h-full w-full max-w-340 flex-col items-center rounded-modal border border-hair bg-paper-card px-24 pt-32 pb-24 shadow-sheet ${riseInClass()}`}
      >
        <NativeUpdateLogo className="size-44" />
        <p className="mt-16 font-body text-12 text-cinnabar tracking-[0.12em]">塔维 · 版本更新</p>
        <h1 className="mt-8 font-brush text-26 text-ink">请先更新塔维</h1>
        <div className="mt-20 min-h-0 w-full overflow-y-auto overscroll-contain rounded-card bg-paper px-16 py-14 font-body">
          <p className="text-14 text-ink">
            {latestVersionName ? `版本 ${latestVersionName}` : `构建号 ${latestBuild}`}
          </p>
          <p className="mt-6 whitespace-pre-line text-pretty text-13 text-ink-soft leading-[1.7]">
            {releaseNotes ?? '当前版本已不再受支持，请更新后继续使用。'}
          </p>
        </div>
        {onUpgrade && (
          <Button
            {...testIdProps('native-update.upgrade')}
            variant="primary"
            size="tall"
            className="mt-24 w-full shrink-0"
            disabled={isOpening}
            onClick={onUpgrade}
          >
            {isOpening ? '正在前往更新' : '前往更新'}
          </Button>
        )}
      </div>
    </div>
  )
}

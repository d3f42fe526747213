import { settings } from '@config/settings.ts'
import { useRef } from 'react'
import { notifier } from '@/platform/notifier.ts'
import { clock } from '@/shared/clock.ts'
import { useDevModeStore } from '@/state/devModeStore.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { SettingsRow } from './SettingsRow.tsx'

const TAPS = 5
const MAX_PAUSE_MS = 1500

interface VersionTaps {
  count: number
  /** Time of the last tap. */
  at: number
}

export const NO_VERSION_TAPS: VersionTaps = { count: 0, at: 0 }

/** Counts quick taps; the fifth fires, and the next one begins anew. */
export function registerVersionTap(taps: VersionTaps, now: number): VersionTaps & { fired: boolean } {
  const count = now - taps.at <= MAX_PAUSE_MS ? taps.count + 1 : 1
  const fired = count >= TAPS
  return { count: fired ? 0 : count, at: now, fired }
}

/** The app's version. Five quick taps turn the developer switch on, five more turn it off. */
export function VersionRow() {
  const { devModeUnlocked, setDevModeUnlocked } = useDevModeStore()
  const taps = useRef(NO_VERSION_TAPS)

  const handleTap = () => {
    const { fired, ...next } = registerVersionTap(taps.current, clock.now())
    taps.current = next
    if (!fired) return
    setDevModeUnlocked(!devModeUnlocked)
    notifier.toast(devModeUnlocked ? '调试已关闭' : '调试已解锁')
  }

  return (
    <div className="relative" {...testIdProps('settings.version-dev-unlock')}>
      <SettingsRow
        label="版本"
        value={settings.appVersion}
        trailing={devModeUnlocked && <span className="text-14 text-cinnabar">调试已开</span>}
        onClick={handleTap}
      />
      <span className="pointer-events-none absolute inset-0 flex select-none items-center justify-center text-[10px] text-transparent">
        当前版本
      </span>
    </div>
  )
}

import { registerPlugin } from '@capacitor/core'
import { StatusBar, Style } from '@capacitor/status-bar'

export type BarTone = 'light' | 'dark'

/** Colours such as "#f5f6f5"; the three at the top run from the screen's edge inwards. */
export interface BarBackgrounds {
  topEdgeColor: string
  topQuarterColor: string
  topCenterColor: string
  bottomColor: string
}

/** What the app asks of the phone around it. In a plain browser every call rejects. */
export interface NativeShell {
  /** On dark bars the system writes in white. */
  setBarTone(tone: BarTone): Promise<void>
  setBarBackgrounds(backgrounds: BarBackgrounds): Promise<void>
}

interface SystemBarsPlugin {
  setBackgrounds(backgrounds: BarBackgrounds): Promise<void>
}

const TavikSystemBars = registerPlugin<SystemBarsPlugin>('TavikSystemBars')

export const nativeShell: NativeShell = {
  setBarTone: tone => StatusBar.setStyle({ style: tone === 'dark' ? Style.Dark : Style.Light }),
  setBarBackgrounds: backgrounds => TavikSystemBars.setBackgrounds(backgrounds),
}

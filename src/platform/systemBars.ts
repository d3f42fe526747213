import { currentNativePlatform } from './shell/currentNativePlatform.ts'
import { loadNativeShell } from './shell/loadNativeShell.ts'
import type { BarBackgrounds, BarTone, NativeShell } from './shell/nativeShell.ts'

export interface SystemBarColors extends BarBackgrounds {
  tone: BarTone
}

export type SystemBarTheme = 'paper' | 'login' | 'ritual' | 'ritual-bright' | 'ritual-hepan'
type Bars = Pick<NativeShell, 'setBarTone' | 'setBarBackgrounds'>

/** The tone, the three colours from the top edge inwards, the bottom. What a theme leaves out has the paper's colour. */
const THEMES: Record<string, readonly [tone: BarTone, ...colors: string[]]> = {
  login: ['light', '#f8f5f0', '#faf7f2', '#fbf8f4'],
  ritual: ['dark', '#221d18', '#25201a', '#26211b', '#18140f'],
  'ritual-bright': ['dark', '#26221e', '#292520', '#2a2621', '#1c1916'],
  'ritual-hepan': ['dark', '#1e1b16', '#201d19', '#211e1a', '#16130f'],
}

/** Every other name has the paper's light bars. */
export function systemBarColorsFor(theme: string): SystemBarColors {
  const paper = paperColor()
  const [tone, topEdgeColor = paper, topQuarterColor = paper, topCenterColor = paper, bottomColor = paper] =
    THEMES[theme] ?? ['light']
  return { tone, topEdgeColor, topQuarterColor, topCenterColor, bottomColor }
}

/** The theme may change the paper while the app is open. */
function paperColor(): string {
  const triple = getComputedStyle(document.documentElement).getPropertyValue('--paper-rgb')
  const parts = triple.match(/\d+/g)?.map(Number) ?? []
  if (parts.length !== 3 || parts.some(part => part > 255)) return '#f5f6f5'
  return `#${parts.map(part => part.toString(16).padStart(2, '0')).join('')}`
}

export function createSystemBars(loadShell: () => Promise<Bars>) {
  let lastApplied: string | null = null

  /** Colours the bars, unless they have these colours already. A failure is silent: the next request tries again. */
  return async function applySystemBarColors({ tone, ...backgrounds }: SystemBarColors) {
    const { topEdgeColor, topQuarterColor, topCenterColor, bottomColor } = backgrounds
    const key = [tone, topEdgeColor, topQuarterColor, topCenterColor, bottomColor].join(':')
    if (key === lastApplied) return
    lastApplied = key
    try {
      const shell = await loadShell()
      await Promise.all([shell.setBarTone(tone), shell.setBarBackgrounds(backgrounds)])
    } catch {
      lastApplied = null
    }
  }
}

export const applySystemBarColors = createSystemBars(loadNativeShell)

export function applySystemBarTheme(theme: SystemBarTheme) {
  // A browser without bars needn't work out their colours, which costs the first drawing time.
  if (currentNativePlatform() !== 'web') void applySystemBarColors(systemBarColorsFor(theme))
}

export const applyPaperSystemBars = () => applySystemBarTheme('paper')

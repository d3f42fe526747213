/** The colours of a picker. */
export interface WheelSkin {
  fg: string
  faint: string
  cellBg: string
  hair: string
  band: string
  bandBorder: string
}

/**
 * These colours are CSS variables, so they follow the page where the wheel stands; the dark ones
 * are fixed.
 */
export const LIGHT_WHEEL_SKIN: WheelSkin = {
  fg: 'var(--ink)',
  faint: 'var(--ink-faint)',
  cellBg: 'var(--paper)',
  hair: 'var(--hair)',
  band: 'rgba(var(--cinnabar-rgb), 0.13)',
  bandBorder: 'rgba(var(--cinnabar-rgb), 0.3)',
}

export const DARK_WHEEL_SKIN: WheelSkin = {
  fg: '#f2eee7',
  faint: '#c7c3bd',
  cellBg: 'transparent',
  hair: 'transparent',
  band: 'rgba(245, 241, 234, 0.14)',
  bandBorder: 'transparent',
}

export function wheelSkin(tone: 'light' | 'dark'): WheelSkin {
  return tone === 'dark' ? DARK_WHEEL_SKIN : LIGHT_WHEEL_SKIN
}

/** Laid over the columns, so that rows fade at both edges. */
export function wheelFadeMask(color: string): string {
  // The middle 44% stays clear. On the default column of 5 × 34 = 170 px, each fade covers about
  // 48 px, or nearly one and a half rows.
  return `linear-gradient(180deg, ${color}, transparent 28%, transparent 72%, ${color})`
}

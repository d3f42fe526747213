/**
 * Holds shadow and overlay values, which the theme publishes as custom properties under these same
 * keys.
 */
export const elevationTokens = {
  'shadow-ambient': 'none',
  'shadow-card': '0 1px 3px rgba(47, 41, 36, 0.05)',
  'shadow-sheet': '0 12px 40px rgba(47, 41, 36, 0.18)',
  'shadow-seal': 'none',
  'shadow-cta': 'none',
} as const

export const effectTokens = {
  mask: 'rgba(47, 41, 36, 0.35)',
  'status-light': 'rgba(255, 255, 255, 0.92)',
} as const

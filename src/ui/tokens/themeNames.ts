/**
 * Holds the theme names; both the type and the runtime guard derive from this list.
 */
export const themeNames = ['champagne'] as const

export type ThemeName = (typeof themeNames)[number]

export const defaultThemeName: ThemeName = 'champagne'

export const isThemeName = (value: unknown): value is ThemeName =>
  (themeNames as readonly unknown[]).includes(value)

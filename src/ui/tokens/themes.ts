/*
 * Gathers the token tables under the name of their theme. Only the extra tokens come as a pair of
 * values, one for h5 and one for weapp; the other tables are passed on as they are. The satisfies
 * clause makes the compiler demand an entry for each ThemeName.
 */
import { colorTokens } from './colorTokens.ts'
import { effectTokens, elevationTokens } from './elevationTokens.ts'
import { type ExtraToken, extraTokens } from './extraTokens.ts'
import { fontTokens } from './fontTokens.ts'
import { roundedTokens } from './roundedTokens.ts'
import { spacingTokens } from './spacingTokens.ts'
import type { ThemeName } from './themeNames.ts'

/** Mini-programs draw these flat or fading out: they can't blur what lies behind. */
const WEAPP_VALUES: Partial<Record<ExtraToken, string>> = {
  'glass-nav': 'rgba(253, 253, 253, 0.96)',
  'glass-node': 'rgba(255, 255, 255, 0.92)',
  'glass-node-sel': 'rgba(252, 247, 240, 0.96)',
  'glass-ink': 'linear-gradient(180deg, rgba(47, 41, 36, 0.09) 0%, rgba(47, 41, 36, 0) 100%)',
  'glass-mist': 'linear-gradient(180deg, rgba(85, 105, 125, 0.08) 0%, rgba(85, 105, 125, 0) 100%)',
}

const bothPlatforms = (name: ExtraToken) => {
  const h5: string = extraTokens[name]
  // A token without its own mini-program value shares the web one, so both fields are filled.
  return { h5, weapp: WEAPP_VALUES[name] ?? h5 }
}

/**
 * Object.fromEntries forgets the key names; the cast holds because they come straight from
 * extraTokens.
 */
export const platformExtraTokens = Object.fromEntries(
  (Object.keys(extraTokens) as ExtraToken[]).map(name => [name, bothPlatforms(name)]),
) as Record<ExtraToken, { h5: string; weapp: string }>

export const themes = {
  champagne: {
    colors: colorTokens,
    fonts: fontTokens,
    spacing: spacingTokens,
    rounded: roundedTokens,
    elevation: elevationTokens,
    effects: effectTokens,
    extras: platformExtraTokens,
  },
} as const satisfies Record<ThemeName, object>

import { colorTokens } from './colorTokens'
import { effectTokens, elevationTokens } from './elevationTokens'
import { fontTokens } from './fontTokens'
import { platformExtraTokens } from './platformExtraTokens'
import { roundedTokens } from './roundedTokens'
import { spacingTokens } from './spacingTokens'
import type { ThemeName } from './themeNames'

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

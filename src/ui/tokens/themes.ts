import { colorTokens } from './colorTokens.ts'
import { effectTokens, elevationTokens } from './elevationTokens.ts'
import { fontTokens } from './fontTokens.ts'
import { platformExtraTokens } from './platformExtraTokens.ts'
import { roundedTokens } from './roundedTokens.ts'
import { spacingTokens } from './spacingTokens.ts'
import type { ThemeName } from './themeNames.ts'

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

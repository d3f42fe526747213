/**
 * Holds the spacing steps, which the theme adds to its spacing scale.
 */
export const spacingTokens = {
  unit: '4px',
  'gap-sm': '8px',
  'gap-md': '12px',
  'gap-lg': '16px',
  'margin-page': '16px',
  'touch-target': '44px',
} as const

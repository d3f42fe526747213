import type { ExtraToken } from '../tokens/extraTokens.ts'
import { tokenColor } from '../tokens/tokenColor.ts'

/** Colour tokens of the chat's frame and rows. */
export const chromeTones = {
  ink: 'ink-warm',
  muted: 'ink-warm-50',
  rowMuted: 'ink-warm-50',
  ghost: 'ink-warm-42',
  soft: 'ink-warm-70',
  accent: 'ochre-d',
  accentInline: 'ochre',
  onSolid: 'btn-ink-on',
  disabled: 'ink-warm-38',
} as const satisfies Record<string, ExtraToken>

/** Every theme has the same chat chrome. */
export const getChromeTones = (_theme?: unknown) => chromeTones

export const chromeAccentColor = () => tokenColor(chromeTones.accent)

export const voiceToggleColor = (voiceOn: boolean) => (voiceOn ? chromeTones.accent : chromeTones.ink)

/**
 * Treats a blank URL as no picture, and keeps glyphs at 16 or more.
 */
export const avatarKind = (url?: string | null): { kind: 'image' | 'fallback' } => ({
  kind: url?.trim() ? 'image' : 'fallback',
})

export const avatarGlyphSize = (size: number): number => Math.max(16, Math.round(size * 0.42))

const SONG = '"Tavik Fangsong", "Noto Serif SC", serif'

export const fontTokens = {
  'f-brush': SONG,
  'f-seal': SONG,
  'f-hand': SONG,
  'f-letter': SONG,
  'f-serif': SONG,
  'f-keben': SONG,
  'f-chat': '"LXGW WenKai", "Noto Serif SC", serif',
  // Pillars are set in a few characters: they have a font of 5 KB, whereas the chat's would load 1 MB for them.
  'f-kai': '"Tavik Kai", "LXGW WenKai", "Noto Serif SC", serif',
  'f-sans': '"Noto Sans SC", system-ui, sans-serif',
  'f-sans-v2': '"PingFang SC", "Noto Sans SC", system-ui, sans-serif',
} as const

export type FontToken = keyof typeof fontTokens

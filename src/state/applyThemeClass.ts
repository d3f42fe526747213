import { type ThemeName, themeNames } from '@/ui/tokens/themeNames.ts'

const classOf = (theme: ThemeName) => `tv-theme-${theme}`

/** Everything drawn on the page takes its colours from this class. */
export function applyThemeClass(theme: ThemeName) {
  const root = document.documentElement
  root.classList.remove(...themeNames.map(classOf))
  root.classList.add(classOf(theme))
  delete root.dataset.theme
}

/*
 * Keeps the chosen theme in a persisted store and puts a theme on the root element as a class. The
 * store doesn't touch the page itself: whoever subscribes to it has to pass the theme to
 * applyThemeClass.
 */
import { type KvStore, kvStore } from '@/platform/kvStore.ts'
import { asPlainObject } from '@/shared/values.ts'
import { defaultThemeName, isThemeName, type ThemeName, themeNames } from '@/ui/tokens/themeNames.ts'
import { createStore } from './createStore.ts'

export interface ThemeStore {
  theme: ThemeName
  setTheme(theme: ThemeName): void
}

export const createThemeStore = (kv: KvStore) =>
  createStore<ThemeStore>(set => ({ theme: defaultThemeName, setTheme: theme => set({ theme }) }), {
    name: 'tv.theme',
    persist: {
      kv,
      version: 2,
      partialize: ({ theme }) => ({ theme }),
      merge(stored, current) {
        const theme = asPlainObject(stored)?.theme
        return isThemeName(theme) ? { ...current, theme } : current
      },
      // Ignores the state it is given, so a theme stored under another version becomes the
      // default.
      migrate: () => ({ theme: defaultThemeName }),
    },
  })

export const useThemeStore = createThemeStore(kvStore)

const classOf = (theme: ThemeName) => `tv-theme-${theme}`

/** Everything drawn on the page takes its colours from this class. */
export function applyThemeClass(theme: ThemeName) {
  const root = document.documentElement
  // Takes off every theme class first, so that two never apply at once.
  root.classList.remove(...themeNames.map(classOf))
  root.classList.add(classOf(theme))
  delete root.dataset.theme
}

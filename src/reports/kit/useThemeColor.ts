import { useThemeStore } from '@/state/themeStore.ts'
import type { ColorRemap } from './colorText.ts'
import { remapThemeColor } from './remapThemeColor.ts'

/** What a report's component puts its colours through; it draws again when the theme changes. */
export function useThemeColor(): ColorRemap {
  useThemeStore(({ theme }) => theme)
  return remapThemeColor
}

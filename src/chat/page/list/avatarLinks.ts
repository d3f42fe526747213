/*
 * Goes to the master's intro at once, but to the settings only when `requireLogin`, given the chat
 * path, returns true.
 */
import { requireLogin } from '@/navigation/requireLogin.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH, MASTER_INTRO_PAGE_PATH, SETTINGS_PAGE_PATH } from '@/shared/pagePaths.ts'

export const openMasterIntro = () => routeNavigator.push(MASTER_INTRO_PAGE_PATH)

export function openOwnSettings() {
  if (requireLogin(CHAT_PAGE_PATH)) routeNavigator.push(SETTINGS_PAGE_PATH)
}

import { settings } from '@config/settings'
import { LOGIN_PAGE_PATH, SHORT_PATHS } from '@/shared/pagePaths.ts'
import { currentNativePlatform } from './shell/currentNativePlatform.ts'

/** Opens the login with the user's code, on whatever phone it is scanned or sent to. */
export const inviteLink = (code: string) =>
  `${publicOrigin()}${SHORT_PATHS[LOGIN_PAGE_PATH]}?inviteCode=${code}`

/** Inside the phone's shell the page has an address that only this phone knows. */
const publicOrigin = () =>
  currentNativePlatform() === 'web' ? window.location.origin : settings.publicWebOrigin

import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LANDING_PAGE_PATH } from '@/shared/pagePaths.ts'

/** The back button of a page that may have been opened by a link, with nothing below it. */
export function backOrHome() {
  if (pageStack.pages().length > 1) routeNavigator.back()
  else routeNavigator.replace(LANDING_PAGE_PATH)
}

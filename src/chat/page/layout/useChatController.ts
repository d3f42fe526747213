import { useLayoutEffect, useState } from 'react'
import { usePage } from '@/pagestack/PageContext.ts'
import { usePageHide, usePageShow } from '@/pagestack/usePageShow.ts'
import { createChatController } from '../controller/createChatController.ts'

/** The controller of the page that asks, for as long as the page is there. */
export function useChatController() {
  const page = usePage()
  const [controller] = useState(() => createChatController(page))
  // Before the first drawing: the greeting of an empty chat must not flash up where a conversation is.
  useLayoutEffect(() => controller.open(), [controller])
  usePageShow(controller.pageShown)
  usePageHide(controller.pageHidden)
  return controller
}

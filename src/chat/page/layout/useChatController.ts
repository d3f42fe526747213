import { useEffect, useLayoutEffect, useState } from 'react'
import { usePage } from '@/pagestack/PageContext.ts'
import { usePageHide, usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { onNetworkBack } from '@/platform/onNetworkBack.ts'
import { createChatController } from '../controller/createChatController.ts'

/** The controller of the page that asks, for as long as the page is there. */
export function useChatController() {
  const page = usePage()
  const [controller] = useState(() => createChatController(page))
  // Before the first drawing: the greeting of an empty chat must not flash up where a conversation is.
  useLayoutEffect(() => controller.open(), [controller])
  usePageShow(controller.pageShown)
  usePageHide(controller.pageHidden)
  const isVisible = usePageVisible()
  // An outage costs as much as another app in front: a question may still wait for its answer.
  useEffect(() => (isVisible ? onNetworkBack(controller.pageShown) : undefined), [controller, isVisible])
  return controller
}

import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { createLinkLaunch, type LinkLaunchNeeds } from './linkLaunch.ts'

export type ChatGuide = ReturnType<typeof createGuide>

/** What the page begins by itself. */
export function createGuide(context: ChatControllerContext, needs: LinkLaunchNeeds) {
  const linkLaunch = createLinkLaunch(context, needs)
  const begin = () => void linkLaunch.tryStart()

  return {
    open(): () => void {
      void linkLaunch.askForLogin()
      return context.useChatPage.subscribe(
        ({ history, knowsRunState }) => history === 'ready' && knowsRunState,
        begin,
      )
    },
    pageShown: begin,
    chatChanged(state: ChatStoreState, before: ChatStoreState) {
      if (isTaken(before) && !isTaken(state)) begin()
    },
  }
}

/** By an answer or a ritual. */
const isTaken = ({ chat, activeRitual }: ChatStoreState) => isRunActive(chat) || activeRitual !== null

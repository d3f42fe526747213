import { useSyncExternalStore } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { chatHeaderTitle } from '../session/chatHeaderTitle.ts'
import { conversationPanelModel } from '../session/conversationRows.ts'
import type { ChatSession } from '../session/createChatSession.ts'

/** Both stores have a say in the title, and both change all the time; the header sees only new words. */
export function useHeaderTitle({ usePage }: ChatSession): string {
  return useSyncExternalStore(
    listener => {
      const stops = [useChatStore.subscribe(listener), usePage.subscribe(listener)]
      return () => {
        for (const stop of stops) stop()
      }
    },
    () => {
      const page = usePage.getState()
      return chatHeaderTitle(useChatStore.getState(), conversationPanelModel(page, false), page.avatarTitle)
    },
  )
}

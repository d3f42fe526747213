import { useSyncExternalStore } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { chatHeaderTitle } from '../controller/conversations/chatHeaderTitle.ts'
import { conversationPanelModel } from '../controller/conversations/conversationRows.ts'
import type { ChatController } from '../controller/createChatController.ts'

/** Both stores have a say in the title, and both change all the time; the header sees only new words. */
export function useHeaderTitle({ useChatPage }: ChatController): string {
  return useSyncExternalStore(
    listener => {
      const stops = [useChatStore.subscribe(listener), useChatPage.subscribe(listener)]
      return () => {
        for (const stop of stops) stop()
      }
    },
    () => {
      const page = useChatPage.getState()
      return chatHeaderTitle(useChatStore.getState(), conversationPanelModel(page, false), page.avatarTitle)
    },
  )
}

import { NETWORK_ERROR_TEXT } from '@/api/failures/describeRequestError.ts'
import type { useChatStore } from '@/chat/engine/useChatStore.ts'
import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { tellMissingCode } from '@/platform/tellMissingCode.ts'
import { clock } from '@/shared/clock.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'

type ChatStore = ReturnType<typeof useChatStore.getState>

/** Opens the chat with something left for it in its store, whose code loads with the first of them. */
export function useChatHandOff() {
  const { key } = usePage()
  return async (leave: (chat: ChatStore) => void, params: Record<string, string>) => {
    const tappedAtMs = clock.now()
    try {
      const { useChatStore } = await import('@/chat/engine/useChatStore.ts')
      // Of two taps the first has opened the chat; and whoever went elsewhere meanwhile stays there.
      if (pageStack.top()?.key !== key) return
      leave(useChatStore.getState())
      routeNavigator.push(CHAT_PAGE_PATH, params)
    } catch {
      void tellMissingCode(NETWORK_ERROR_TEXT, tappedAtMs)
    }
  }
}

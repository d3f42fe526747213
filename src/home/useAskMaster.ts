import { NETWORK_ERROR_TEXT } from '@/api/describeRequestError.ts'
import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'

/** Opens the chat with words in its composer. The chat's store loads with the first of them. */
export function useAskMaster(source: 'home-topic' | 'home-sanjie') {
  const { key } = usePage()
  return async (words: string) => {
    try {
      const { useChatStore } = await import('@/chat/engine/useChatStore.ts')
      // Of two taps the first has opened the chat; and whoever went elsewhere meanwhile stays there.
      if (pageStack.top()?.key !== key) return
      useChatStore.getState().requestComposerPrefill(words, source)
      routeNavigator.push(CHAT_PAGE_PATH, { prevTab: 'home' })
    } catch {
      notifier.toast(NETWORK_ERROR_TEXT)
    }
  }
}

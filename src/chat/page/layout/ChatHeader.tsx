/*
 * Wires the chat's top bar to the controller: title, notice about generated content, voice switch
 * and way back. The title is derived from two stores at once, the chat engine's and the page's,
 * through one subscription that covers both. Everything else is read from page state or handed
 * over as a callback.
 */
import { useSyncExternalStore } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { AI_CONTENT_LABEL, AI_VOICE_CONTENT_LABEL } from '@/shared/generatedContentLabels.ts'
import { ASK_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ChatTopBar } from '@/ui/frame/ChatTopBar.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { chatHeaderTitle } from '../controller/conversations/chatHeaderTitle.ts'
import { conversationPanelModel } from '../controller/conversations/conversationRows.ts'
import type { ChatController } from '../controller/createChatController.ts'

/** The way back, the conversation's name with the panel behind it, and who writes here. */
export function ChatHeader({ controller }: { controller: ChatController }) {
  const { prevTab } = usePageQuery()
  const isAutoVoiceOn = controller.useChatPage(page => page.isAutoVoiceOn)
  // One message being read aloud is enough for the voice notice, even with automatic voice off.
  const isHeard = controller.useChatPage(page => page.isAutoVoiceOn || page.speakingMessageId !== null)

  function handleBack() {
    // With no page below this one there is nothing to go back to, so the chat is replaced by the
    // tab named in the query, or by home.
    if (pageStack.pages().length > 1) routeNavigator.back()
    else routeNavigator.replace(prevTab === 'ask' ? ASK_PAGE_PATH : HOME_PAGE_PATH)
  }

  return (
    <ChatTopBar
      title={useHeaderTitle(controller)}
      subtitle={
        <span className="font-chat text-10 text-ink-ghost" {...testIdProps('chat.ai-notice')}>
          {isHeard ? AI_VOICE_CONTENT_LABEL : AI_CONTENT_LABEL}
        </span>
      }
      voiceOn={isAutoVoiceOn}
      onVoice={controller.voice.toggleAutoVoice}
      onBack={handleBack}
      onTitle={controller.conversations.openPanel}
      headerTestId="chat.header"
      titleTestId="chat.header.title"
    />
  )
}

/** Both stores have a say in the title, and both change all the time; the header sees only new words. */
function useHeaderTitle({ useChatPage }: ChatController): string {
  // React compares snapshots by `Object.is`. A string built anew with the same words counts as
  // unchanged; an object built here would look new on each read and render without end.
  return useSyncExternalStore(
    listener => {
      // A change in either store can alter the title, so one listener is registered with both, and
      // the cleanup has to release both.
      const stops = [useChatStore.subscribe(listener), useChatPage.subscribe(listener)]
      return () => {
        for (const stop of stops) stop()
      }
    },
    () => {
      // The snapshot is also read outside rendering, when a store reports a change, so it uses
      // `getState` rather than the hooks.
      const page = useChatPage.getState()
      return chatHeaderTitle(useChatStore.getState(), conversationPanelModel(page, false), page.avatarTitle)
    },
  )
}

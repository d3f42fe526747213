/*
 * Draws the conversation in a scroller. Messages and marks of the page, together with typing ids
 * and cards of the chat store, go through `messageRowBlocks`, which parts them into a live block
 * and blocks of history; `MessageRow` draws the rows of both. The scroller element and its scroll
 * events go to `controller.history`. What the rows have in common travels in one memoized object.
 */
import { type UIEvent, useCallback, useMemo } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { quietApiClient } from '@/api/apiClient.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { resolveIdentityAvatarUrl } from '@/shared/chat/identityAvatarUrl.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { domMessageScroller } from '../controller/history/MessageScroller.ts'
import { useChatDebug } from '../layout/useChatDebug.ts'
import { glideOnGrowth } from './glideOnGrowth.ts'
import { ListHead } from './ListHead.tsx'
import { ListTail } from './ListTail.tsx'
import { MESSAGE_CONTENT_ID, MESSAGE_SCROLL_ID, SCROLL_BOTTOM_ANCHOR_ID } from './listElementIds.ts'
import { MessageRow } from './MessageRow.tsx'
import { messageRowBlocks } from './messageRows.ts'
import type { RowSetting } from './RowSetting.ts'
import './messageList.css'

/**
 * Farther away, the browser holds on to what is being read. This close, the end is what counts: it stays in sight
 * when a new line or the keyboard comes.
 */
const NEAR_END_PX = 48

/**
 * `onOpenImage` becomes part of the shared row setting, so the parent should pass the same
 * function each time; a new one draws all rows again.
 */
interface MessageListProps {
  controller: ChatController
  onOpenImage: (url: string) => void
}

/** The conversation. Its offset 0 is the newest end, where it stays while an answer grows. */
export function MessageList({ controller, onOpenImage }: MessageListProps) {
  const messages = controller.useChatPage(page => page.messages)
  const marks = controller.useChatPage(page => page.historyMarks)
  // The selector builds a new array on every call, so `useShallow` compares the entries instead;
  // otherwise each change in the store would look like a change of the ids. An id can occur twice,
  // for instance when the streaming message is also listed as typing.
  const typingIds = useChatStore(
    useShallow(({ chat, cannedTypingIds }) => [
      ...chat.typingMessageIds,
      ...cannedTypingIds,
      ...(chat.streamingId ? [chat.streamingId] : []),
    ]),
  )
  const messageCards = useChatStore(chat => chat.messageCards)
  const setting = useRowSetting(controller, onOpenImage)
  // React detaches and attaches again when a ref callback is a new function. Keeping it for as
  // long as the controller stays the same attaches the list just once.
  const attach = useCallback(
    (element: HTMLDivElement) => controller.history.attachList(domMessageScroller(element)),
    [controller],
  )
  const { live, history } = messageRowBlocks(messages, typingIds, marks, messageCards)

  // An offset of -30 is within 48, so the browser's own anchoring is switched off; at -200 the
  // inline value is cleared and the stylesheet decides again. `Math.abs` is needed because offsets
  // in a list that starts at its end can be negative.
  function handleScroll({ currentTarget: list }: UIEvent<HTMLElement>) {
    list.style.overflowAnchor = Math.abs(list.scrollTop) <= NEAR_END_PX ? 'none' : ''
    controller.history.handleListScroll(list)
  }

  const drawRows = (rows: typeof live) =>
    rows.map(row => <MessageRow key={row.message.id} {...row} setting={setting} />)

  // The history blocks stand in a reversed column: the first of them is drawn lowest, right above
  // the live block.
  return (
    <div
      ref={attach}
      id={MESSAGE_SCROLL_ID}
      className="tv-chat-scroll-invert-h5 size-full"
      onScroll={handleScroll}
      {...controller.composerPanel.listHandlers}
      {...testIdProps('chat.message-scroll')}
    >
      <div
        id={MESSAGE_CONTENT_ID}
        className="mx-auto flex min-h-full w-full max-w-720 shrink-0 flex-col pt-4 pb-[14px]"
        {...testIdProps('chat.message-list-content')}
      >
        <ListHead controller={controller} isEmpty={messages.length === 0} />
        {messages.length > 0 && (
          // Always a layer of its own: a glide that made it one would have all of it drawn again.
          <div className="animate-mask-in will-change-transform">
            <div className="flex flex-col-reverse" {...testIdProps('chat.history-list')}>
              {history.map(({ key, rows }) => (
                <div key={key} className="tv-chat-older">
                  {drawRows(rows)}
                </div>
              ))}
            </div>
            <div ref={glideOnGrowth} className="tv-chat-live" {...testIdProps('chat.message-list')}>
              {drawRows(live)}
            </div>
          </div>
        )}
        <ListTail controller={controller} ChatDebug={setting.ChatDebug} />
        <div id={SCROLL_BOTTOM_ANCHOR_ID} className="h-px" />
      </div>
    </div>
  )
}

/** What all rows share: the same object until something in it changes. */
function useRowSetting(controller: ChatController, onOpenImage: (url: string) => void): RowSetting {
  // Reduced to a boolean, so that a renewed token doesn't draw the whole list again.
  const isSignedIn = useSessionStore(({ token }) => token !== null)
  const { data: profile } = useProfileMe(isSignedIn, quietApiClient)
  const selfAvatarUrl = resolveIdentityAvatarUrl(profile?.identity)
  const selfGender = profile?.gender ?? undefined
  const ChatDebug = useChatDebug()
  // `MessageRow` is memoized and gets this object as a prop. A new object at each drawing would
  // make every row draw again whenever an answer grows.
  return useMemo(
    () => ({ controller, onOpenImage, selfAvatarUrl, selfGender, ChatDebug }),
    [controller, onOpenImage, selfAvatarUrl, selfGender, ChatDebug],
  )
}

/*
 * Draws the bottom sheet that lists the conversations: the main one first, then the subs under a
 * heading of their own, with a button that starts a draft. Whether it is open comes from the
 * controller's page state; the rows are worked out at each render from that state and from whether
 * a run is active in the chat store. No state is kept here: taps go to `controller.conversations`,
 * while a long press on a sub row is handed up to the parent through `onLongPressSub`.
 */
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { Icon } from '@/ui/Icon.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import {
  type ConversationRowModel,
  conversationPanelModel,
} from '../controller/conversations/conversationRows.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { openMasterIntro } from '../list/avatarLinks.ts'
import type { PressedRect } from '../messages/useLongPress.ts'
import { ConversationRow } from './ConversationRow.tsx'
import './conversationPanel.css'

interface ConversationPanelProps {
  controller: ChatController
  onLongPressSub: (row: ConversationRowModel, rect: PressedRect) => void
}

/** Behind the header's title: the conversations with the master, and a new one. */
export function ConversationPanel({ controller, onLongPressSub }: ConversationPanelProps) {
  // Selects the flag alone, so this subscription draws the sheet again only when it opens or
  // closes; the list inside watches the rest.
  const isOpen = controller.useChatPage(({ isPanelOpen }) => isPanelOpen)
  return (
    <BottomSheet visible={isOpen} onClose={controller.conversations.closePanel}>
      <ConversationList controller={controller} onLongPressSub={onLongPressSub} />
    </BottomSheet>
  )
}

function ConversationList({ controller, onLongPressSub }: ConversationPanelProps) {
  // Reduced to whether a run is active, so this subscription doesn't fire for every piece of a
  // streamed answer.
  const isAnswering = useChatStore(({ chat }) => isRunActive(chat))
  // The model takes the page as a whole, so each change of the state works out the rows anew.
  // `ConversationRow` makes up for that by comparing the fields of its model.
  const page = controller.useChatPage(state => state)
  const { main, subs } = conversationPanelModel(page, isAnswering)
  // The loading text needs an empty list: a reload with rows present leaves them in view without
  // it.
  const isEmpty = !main && subs.length === 0

  return (
    <div
      className="flex max-h-[70dvh] flex-col overflow-hidden px-10 pt-10 pb-[env(safe-area-inset-bottom,0px)]"
      {...testIdProps('chat.convpanel')}
    >
      <div className="flex shrink-0 items-center justify-between py-6 pl-12">
        <h2 className="font-chat text-18 text-ink">对话</h2>
        <button
          type="button"
          className="tap-area relative flex cursor-pointer items-center gap-4 rounded-full px-12 py-8 font-chat text-14 text-cinnabar-d active:bg-ochre-10"
          onClick={controller.conversations.startDraftConversation}
          {...testIdProps('chat.convpanel.new')}
        >
          <Icon name="plus" size={16} strokeWidth={2} color="ochre-d" />
          新对话
        </button>
      </div>
      {main && (
        <ConversationRow
          row={main}
          onSwitch={controller.conversations.pickConversation}
          onMasterIntro={openMasterIntro}
        />
      )}
      {subs.length > 0 && (
        <div className="shrink-0 px-12 pt-14 pb-4 font-ui text-12 text-ink-ghost">最近对话</div>
      )}
      <div className="tavik-scrollbar-y-overlay max-h-[48dvh] min-h-0 pb-14">
        {subs.map(row => (
          <ConversationRow
            key={row.conversationId}
            row={row}
            onSwitch={controller.conversations.pickConversation}
            onLongPress={onLongPressSub}
          />
        ))}
        {isEmpty && page.isLoadingConversations && (
          <div className="py-30 text-center font-chat text-13 text-ink-ghost">加载中…</div>
        )}
      </div>
    </div>
  )
}

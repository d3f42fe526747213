// For hosts that call the chat store's `openFullscreen`. Here nothing does: a tap on a card opens its report.
import { findMessageCard } from '@/chat/engine/cards/ChatCard.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { DisplayCard } from '../cards/DisplayCard.tsx'

/** The store hands out a new object for a card of a message: only the tables may be selected. */
const fullscreenCard = (
  id: string,
  inlineCards: ChatStoreState['inlineCards'],
  table: ChatStoreState['messageCards'],
) => inlineCards.find(card => card.id === id) ?? findMessageCard(table, id)

/** One card over the whole screen. */
export default function FullscreenCardSheet() {
  const cardId = useChatStore(chat => chat.fullscreenCardId)
  const inlineCards = useChatStore(chat => chat.inlineCards)
  const messageCards = useChatStore(chat => chat.messageCards)
  const { closeFullscreen } = useChatStore.getState()
  const card = cardId === null ? undefined : fullscreenCard(cardId, inlineCards, messageCards)
  return (
    <BottomSheet
      visible={card !== undefined}
      side="top"
      onClose={closeFullscreen}
      className="flex h-full flex-col"
    >
      <div
        className="flex shrink-0 items-center justify-between gap-12 border-hair border-b px-20 pt-[calc(14px+env(safe-area-inset-top,0px))] pb-14"
        {...testIdProps('chat.fullscreen-card.header')}
      >
        <h2 className="truncate font-brush text-20 text-ink" {...testIdProps('chat.fullscreen-card.title')}>
          {card?.title || '术'}
        </h2>
        <button
          type="button"
          className="tap-area relative shrink-0 cursor-pointer rounded-full border border-hair px-14 py-5 font-chat text-13 text-ink-soft active:bg-paper-3"
          onClick={closeFullscreen}
          {...testIdProps('chat.fullscreen-card.close')}
        >
          收起
        </button>
      </div>
      <div
        className="flex min-h-0 flex-1 overflow-y-auto px-20 py-24"
        {...testIdProps('chat.fullscreen-card.scroll')}
      >
        <div className="m-auto w-full" {...testIdProps('chat.fullscreen-card.content')}>
          {card && <DisplayCard card={card} mode="fullscreen" />}
        </div>
      </div>
    </BottomSheet>
  )
}

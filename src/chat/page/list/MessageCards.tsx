/*
 * Draws the given cards of one message, each in a row that opens a menu on a long press. The place
 * and the unlocking state are read once here and handed to every card.
 */
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { DisplayCard } from '../cards/DisplayCard.tsx'
import { DisplayCardRow } from '../cards/DisplayCardRow.tsx'
import type { ChatController } from '../controller/createChatController.ts'

interface MessageCardsProps {
  message: ChatMessageRecord
  cards: readonly ChatCard[]
  controller: ChatController
}

/** What the master made for this message. */
export function MessageCards({ message, cards, controller }: MessageCardsProps) {
  const place = controller.useChatPage(page => page.place)
  const unlockingId = controller.reportUnlocking.useUnlocking(({ startingId }) => startingId)
  // `status` and `title` are overwritten in a copy made for the drawing; the long press still
  // hands over the card as it came. Cards of a message from history don't count as new.
  return cards.map(card => (
    <DisplayCardRow
      key={card.id}
      isNew={!message.fromHistory}
      tid={`chat.display-card.${card.id}`}
      onLongPress={rect => controller.messageActions.openReportCardMenu(message, card, rect)}
    >
      <DisplayCard
        card={{ ...card, status: 'done', title: '' }}
        place={place.kind === 'conversation' ? place : undefined}
        unlockingId={unlockingId}
        onLockedOpen={controller.reportUnlocking.startReportUnlock}
      />
    </DisplayCardRow>
  ))
}

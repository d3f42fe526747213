/*
 * Finds the `ask_choice` cards that are anchored to a message and draws them as `AskChoiceCard`s.
 * The picked option goes out through `controller.sending`; the answer is read back from the store
 * by the card's id.
 */
import { useShallow } from 'zustand/react/shallow'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { isText } from '@/shared/isText.ts'
import { recordsOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ChatController } from '../../controller/createChatController.ts'
import { AskChoiceCard } from './AskChoiceCard.tsx'

/** A question of the master with its answers, as he has put it. */
export function Choice({
  card: { id, payload },
  controller,
}: {
  card: ChatCard
  controller: ChatController
}) {
  const picked = useChatStore(chat => chat.pickedChoices[id])
  // The payload is loose data, so its parts are checked one by one: an option whose id or label
  // isn't text is left out, and if none remains nothing is drawn.
  const { prompt, options } = asPlainObject(payload) ?? {}
  return (
    <AskChoiceCard
      prompt={isText(prompt) ? prompt : undefined}
      options={recordsOf(options).flatMap(({ id: optionId, label }) =>
        isText(optionId) && isText(label) ? { id: optionId, label } : [],
      )}
      picked={picked}
      onPick={option => void controller.sending.pickAskChoice(id, option)}
      tid={`chat.ask-choice.${id}`}
    />
  )
}

/** All that he asks below one of his messages. */
export function Choices({ messageId, controller }: { messageId: string; controller: ChatController }) {
  // `filter` makes a new array each time. `useShallow` compares the cards in it, so other changes
  // in the store don't render this again.
  const cards = useChatStore(
    useShallow(({ inlineCards }) =>
      inlineCards.filter(
        ({ kind, anchorMessageId }) => kind === 'ask_choice' && anchorMessageId === messageId,
      ),
    ),
  )
  return cards.map(card => <Choice key={card.id} card={card} controller={controller} />)
}

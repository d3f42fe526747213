/*
 * Computes changes to the inline card list and returns them as a patch, leaving the given state
 * alone.
 */
import type { ChatCard } from '../../cards/ChatCard.ts'
import type { ChatStoreState } from '../ChatStoreState.ts'

/** Changes the card of that id in its place, or adds it. */
export function withInlineCard({ inlineCards }: ChatStoreState, card: ChatCard): Partial<ChatStoreState> {
  // Merging keeps fields that only the known card has, such as an anchor message.
  const isKnown = inlineCards.some(({ id }) => id === card.id)
  return {
    inlineCards: isKnown
      ? inlineCards.map(known => (known.id === card.id ? { ...known, ...card } : known))
      : [...inlineCards, card],
  }
}

export function withoutInlineCard({ inlineCards }: ChatStoreState, cardId: string): Partial<ChatStoreState> {
  return { inlineCards: inlineCards.filter(({ id }) => id !== cardId) }
}

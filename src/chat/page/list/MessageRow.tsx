/*
 * Lays out one message with what belongs to it, from the time above to the citations below.
 * `useRowContent` supplies the content; cards, suggestions and citations are placed here, and the
 * rest goes on to `RowMessage`. The cards are split into a group above the words and a trailing
 * group below them, and the follow-up to a report comes after one of the two. The memo compares
 * props by identity, so the model's fields and `setting` must stay the same objects for a row to
 * be skipped.
 */
import { memo } from 'react'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { followupBlockPosition, isPlainCard, isTrailingCard } from '@/chat/engine/cards/cardPredicates.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { CitationEntry } from '@/chat/engine/store/ChatStoreState.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { BUBBLE_INDENT } from '../messages/bubbleMetrics.ts'
import { SuggestionChips } from '../messages/SuggestionChips.tsx'
import { TimeSeparator } from '../messages/TimeSeparator.tsx'
import { MessageCards } from './MessageCards.tsx'
import type { MessageRowModel } from './messageRows.ts'
import { Choices } from './questions/Choice.tsx'
import { ReportFollowup } from './ReportFollowup.tsx'
import { ClosingMessage, RowMessage } from './RowMessage.tsx'
import type { RowSetting } from './RowSetting.ts'
import { SweptInterventionCard } from './SweptInterventionCard.tsx'
import { useRowContent } from './useRowContent.ts'

/** A message with all that belongs to it. Only a change of these draws it again. */
export const MessageRow = memo(({ setting, ...row }: MessageRowModel & { setting: RowSetting }) => {
  // `row` is kept whole besides being taken apart, because `useRowContent` and `RowMessage` both
  // need all of it.
  const { message, isTyping, hasTime, isContinued, isFollowupHost } = row
  const { closing, isClosingTyping, isClosingLast } = row
  const { controller, ChatDebug } = setting
  const { cards, suggestions, citations, ...content } = useRowContent(row, controller)
  const { id, text, createdAt, fromHistory, intervention } = message
  // Cards that aren't plain drop out here, and so reach neither the drawn groups nor the follow-up
  // and debug parts.
  const shownCards = cards.filter(isPlainCard)
  const trailing = shownCards.filter(isTrailingCard)

  const followupPosition = followupBlockPosition({ trailing: trailing.length })

  // Called at both possible places with the name of each. As `followupPosition` holds a single
  // value, at most one of the calls draws, and none does unless the row is the host.
  const drawFollowup = (position: typeof followupPosition) =>
    isFollowupHost &&
    position === followupPosition && (
      <ReportFollowup message={message} cards={shownCards} controller={controller} />
    )
  // An empty group gives `false`, for which React draws nothing.
  const drawCards = (some: readonly ChatCard[]) =>
    some.length > 0 && <MessageCards message={message} cards={some} controller={controller} />

  // An intervention takes the place of the words. Without one, a message that isn't typing and has
  // no visible text gets no bubble, but its cards, choices and chips still appear. The closing
  // line comes after the words and before the trailing cards, which thus stay at the bottom.
  return (
    <div
      className={classNames(
        'tv-chat-row flex flex-col gap-10 px-14',
        isContinued ? 'pt-10' : 'pt-18',
        // Only what is said now makes an entrance.
        fromHistory && '[&_.tv-bubble]:animate-none',
      )}
    >
      {hasTime && <TimeSeparator timeMs={createdAt} />}
      {drawCards(shownCards.filter(card => !isTrailingCard(card)))}
      {drawFollowup('after-leading')}
      {intervention && <SweptInterventionCard messageId={id} intervention={intervention} />}
      {!intervention && (isTyping || hasVisibleText(text)) && (
        <RowMessage {...row} content={content} setting={setting} />
      )}
      {ChatDebug && <ChatDebug part="message" message={message} cards={shownCards} controller={controller} />}
      {closing && (
        <ClosingMessage
          message={closing}
          isTyping={isClosingTyping}
          isLastAnswer={isClosingLast}
          setting={setting}
        />
      )}
      {drawCards(trailing)}
      {drawFollowup('after-trailing')}
      <Choices messageId={id} controller={controller} />
      {suggestions && (
        <SuggestionChips
          options={suggestions.options}
          onPick={option => void controller.sending.sendText(option)}
          tid={`chat.suggest-chips.${suggestions.id}`}
        />
      )}
      {citations && <MessageCitations {...citations} />}
    </div>
  )
})

/** The books that an answer leans on. */
const MessageCitations = ({ messageId, items }: CitationEntry) => (
  <div
    className="flex flex-wrap items-center gap-6 font-chat text-12 text-ink-faint"
    style={{ paddingLeft: BUBBLE_INDENT }}
    {...testIdProps(`chat.citations.${messageId}`)}
  >
    出处
    {items.map(({ n, label }) => (
      <span key={n} className="rounded-full border border-hair px-8 py-2">
        {n}·{label}
      </span>
    ))}
  </div>
)

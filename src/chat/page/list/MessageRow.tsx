import { memo } from 'react'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { followupBlockPosition, isPlainCard, isTrailingCard } from '@/chat/engine/cards/cardPredicates.ts'
import { messageActionsForRole } from '@/chat/engine/messages/messageActions.ts'
import { messageDomId } from '@/chat/engine/messages/messageDomId.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { CitationEntry } from '@/chat/engine/store/ChatStoreState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import type { useChatDebug } from '../layout/useChatDebug.ts'
import { BUBBLE_INDENT } from '../messages/bubbleMetrics.ts'
import { ChatMessage } from '../messages/ChatMessage.tsx'
import type { ChatMessageProps } from '../messages/ChatMessageProps.ts'
import { SuggestionChips } from '../messages/SuggestionChips.tsx'
import { TimeSeparator } from '../messages/TimeSeparator.tsx'
import { openMasterIntro, openOwnSettings } from './avatarLinks.ts'
import { guideMarks } from './guideMarks.ts'
import { MessageCards } from './MessageCards.tsx'
import type { MessageRowModel } from './messageRows.ts'
import { Choice } from './questions/Choice.tsx'
import { ReportFollowup } from './ReportFollowup.tsx'
import { SweptInterventionCard } from './SweptInterventionCard.tsx'
import { useRowContent } from './useRowContent.ts'

/** The same for all rows. */
export interface RowSetting extends Pick<ChatMessageProps, 'selfAvatarUrl' | 'selfGender' | 'onOpenImage'> {
  controller: ChatController
  ChatDebug: ReturnType<typeof useChatDebug>
}

/** A message with all that belongs to it. Only a change of these draws it again. */
export const MessageRow = memo(({ setting, ...row }: MessageRowModel & { setting: RowSetting }) => {
  const { message, isTyping, hasTime, isLastAnswer, isContinued, isFollowupHost, closing, isClosingTyping } =
    row
  const { controller, ChatDebug, ...own } = setting
  const { cards, choice, hasModelSteps, suggestions, citations, ...content } = useRowContent(row, controller)
  const { id, role, text, createdAt, fromHistory, intervention, voiceStatus } = message
  const shownCards = cards.filter(isPlainCard)
  const trailing = shownCards.filter(isTrailingCard)

  const followupPosition = followupBlockPosition({ trailing: trailing.length })

  const drawFollowup = (position: typeof followupPosition) =>
    isFollowupHost &&
    position === followupPosition && (
      <ReportFollowup message={message} cards={shownCards} controller={controller} />
    )
  const drawCards = (some: readonly ChatCard[]) =>
    some.length > 0 && <MessageCards message={message} cards={some} controller={controller} />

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
        <ChatMessage
          message={message}
          domId={messageDomId(id)}
          streaming={isTyping}
          pending={voiceStatus !== undefined && voiceStatus !== 'transcribed'}
          overtaken={!isLastAnswer}
          resolveImageUrl={controller.history.resolveAttachmentImageUrl}
          onAvatarClick={role === 'avatar' ? openMasterIntro : openOwnSettings}
          onTapActions={controller.messageActions.openBubbleMenu}
          onRevealMessage={handleReveal}
          onTailDrainingChange={handleTailDrainingChange}
          inlineActions={messageActionsForRole(role)}
          onInlineAction={controller.messageActions.handleInlineAction}
          onOpenLlmIoDebug={ChatDebug && hasModelSteps ? handleOpenModelSteps : undefined}
          {...guideMarks(message)}
          {...own}
          {...content}
        />
      )}
      {ChatDebug && <ChatDebug part="message" message={message} cards={shownCards} controller={controller} />}
      {closing && (
        <ChatMessage message={closing} streaming={isClosingTyping} {...guideMarks(closing)} {...own} />
      )}
      {drawCards(trailing)}
      {drawFollowup('after-trailing')}
      {choice && <Choice card={choice} controller={controller} />}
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

const handleOpenModelSteps = (runId: string) => useChatStore.getState().openLlmIoOverlay(runId)

const handleReveal = (messageId: string) => useChatStore.getState().notifyMessageRevealed(messageId)

function handleTailDrainingChange(messageId: string, isDraining: boolean) {
  const { markTailDraining, clearTailDraining } = useChatStore.getState()
  if (isDraining) markTailDraining(messageId)
  else clearTailDraining(messageId)
}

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

/*
 * Connects `ChatMessage` with the controller and the chat store. `RowMessage` turns the model of a
 * row into its props and handlers; `ClosingMessage` does the same for a line that has no row of
 * its own, after fetching its content itself. Taps go to the controller, while the reveal and the
 * draining of the text are reported to the store.
 */
import { messageActionsForRole } from '@/chat/engine/messages/messageActions.ts'
import { messageDomId } from '@/chat/engine/messages/messageDomId.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { ChatMessage } from '../messages/ChatMessage.tsx'
import { openMasterIntro, openOwnSettings } from './avatarLinks.ts'
import { guideMarks } from './guideMarks.ts'
import type { SaidMessage } from './messageRows.ts'
import type { RowSetting } from './RowSetting.ts'
import { type RowContent, useRowContent } from './useRowContent.ts'

interface RowMessageProps extends SaidMessage {
  content: Omit<RowContent, 'cards' | 'suggestions' | 'citations'>
  setting: RowSetting
}

/** The words of a message, with all that can be done with them. */
export function RowMessage({
  message,
  isTyping,
  isLastAnswer,
  content: { hasModelSteps, ...content },
  setting: { controller, ChatDebug, ...own },
}: RowMessageProps) {
  // A message without `voiceStatus` isn't pending, nor is one that is 'transcribed'; any other
  // status makes it so.
  const { id, role, voiceStatus } = message
  // The later spreads win where names meet: `content` over `own`, and `own` over the guide marks.
  // `own` is what remains of the setting, namely the image handler, avatar and gender. The debug
  // handler is there only if the debug code has arrived and the message has model steps.
  return (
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
  )
}

/** The last line of the guided first chat, in the row of the report that it follows. */
export function ClosingMessage({ setting, ...line }: SaidMessage & { setting: RowSetting }) {
  // Cards, suggestions and citations are taken out and dropped, so a closing line shows its words
  // alone.
  const { cards, suggestions, citations, ...content } = useRowContent(line, setting.controller)
  return <RowMessage {...line} content={content} setting={setting} />
}

/**
 * This and the handlers below stand outside the component: they are the same functions at each
 * drawing and look up the store only when called.
 */
const handleOpenModelSteps = (runId: string) => useChatStore.getState().openLlmIoOverlay(runId)

const handleReveal = (messageId: string) => useChatStore.getState().notifyMessageRevealed(messageId)

/**
 * Both ends must be reported: `ReportFollowup` stays hidden for as long as the newest message is
 * marked as draining.
 */
function handleTailDrainingChange(messageId: string, isDraining: boolean) {
  const { markTailDraining, clearTailDraining } = useChatStore.getState()
  if (isDraining) markTailDraining(messageId)
  else clearTailDraining(messageId)
}

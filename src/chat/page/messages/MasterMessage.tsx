/*
 * Draws an answer of the master: portrait, bubble and, if asked for, a row of actions below. The
 * text goes through the typewriter first, and what it has typed so far decides the rest: whether
 * the bubble holds text, dots or both, whether it can be pressed, and what is reported to the
 * parent. The parent hears through `onRevealMessage` that the typing has caught up, and through
 * `onTailDrainingChange` whether the end of a finished text is still being typed.
 */
import { type MouseEvent, useCallback, useEffect } from 'react'
import { canShowInlineActions, wantsTypingIndicator } from '@/chat/engine/messages/messageActions.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import { classNames } from '@/ui/classNames.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { BUBBLE_INDENT } from './bubbleMetrics.ts'
import type { ChatMessageProps } from './ChatMessageProps.ts'
import { MasterAvatar } from './MasterAvatar.tsx'
import { MessageBubble } from './MessageBubble.tsx'
import { MessageInlineActions } from './MessageInlineActions.tsx'
import { MarkdownText } from './markdown/MarkdownText.tsx'
import { TypingIndicator } from './TypingIndicator.tsx'
import { TypingRoom } from './TypingTrail.tsx'
import { TYPEWRITER_DEFAULTS } from './typewriterPace.ts'
import { useTypewriter } from './useTypewriter.ts'

export function MasterMessage({
  message,
  domId,
  streaming = false,
  suppressTyping = false,
  keepTypingIndicator = false,
  typingActivity,
  overtaken = false,
  queued = false,
  speaking,
  showAskArrow = false,
  highlightText,
  highlightTestId,
  footerLink,
  onAvatarClick,
  onTapActions,
  onOpenLlmIoDebug,
  onRevealMessage,
  tailDraining = false,
  onTailDrainingChange,
  inlineActionsSlot,
  inlineActions,
  inlineActionScore,
  onInlineAction,
}: ChatMessageProps) {
  const { id, role, text, runId } = message
  // Stays the same function until the id or the handler changes, so a mere redraw hands the
  // typewriter nothing new.
  const handleCaughtUp = useCallback(() => onRevealMessage?.(id), [onRevealMessage, id])
  const typed = useTypewriter(text, streaming, TYPEWRITER_DEFAULTS, handleCaughtUp)
  // An overtaken answer stands there whole as soon as its stream has ended; while it still
  // streams, the typing goes on.
  const visible = overtaken && !streaming ? text : typed
  // If the stream ends at 120 characters with 100 of them typed, this is true until the last 20
  // are shown. During the stream it is false, however far the typing lags behind.
  const revealing = !streaming && visible !== text

  // A replay can tell a message anew without a change here: whoever waits for its end is answered all the same.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => onTailDrainingChange?.(id, revealing), [onTailDrainingChange, id, revealing, tailDraining])
  // A message that leaves the page, or changes its id, is reported as done, so that nobody waits
  // for it for ever. This stands apart from the effect above: as its cleanup, it would also report
  // false each time `revealing` or `tailDraining` changes.
  useEffect(() => () => onTailDrainingChange?.(id, false), [onTailDrainingChange, id])

  const hasText = hasVisibleText(visible)
  // `suppressTyping` wins over `keepTypingIndicator`. The end of a finished text counts as typing
  // just like a running stream.
  const isTyping = !suppressTyping && wantsTypingIndicator(streaming || revealing, keepTypingIndicator)
  const isTypingOnly = isTyping && !hasText
  // The dots have three places. Without text they stand alone in the bubble; with text and no
  // activity they follow the last word; with text and an activity they get a line of their own
  // below, beside its name.
  const isBusy = isTyping && Boolean(typingActivity)
  // A stream without a first character counts as dimmed too. The bubble leaves that look out while
  // it shows only the dots, but `canAct` below still gets the plain value.
  const dimmed = queued || (streaming && text === '')
  // Decides only about the long press. The row of actions below the bubble depends on its own
  // props.
  const canAct = canShowInlineActions({ id, role, streaming, dimmed, revealing })

  return (
    <div id={domId} {...testIdProps(`chat.message.avatar.${id}`)}>
      <div className="flex items-start gap-[10px]">
        <MasterAvatar
          messageId={id}
          runId={runId}
          speaking={speaking}
          onClick={onAvatarClick}
          onOpenLlmIoDebug={onOpenLlmIoDebug}
        />
        <MessageBubble
          kind="shixiong"
          dimmed={dimmed && !isTypingOnly}
          className={classNames('animate-rise-in', isTyping && 'relative overflow-clip')}
          onLongPress={canAct && onTapActions ? onTapActions.bind(null, message) : undefined}
          tid={`chat.message-bubble.avatar.${id}`}
        >
          {hasText && (
            <div className="flex">
              <MarkdownText
                text={visible}
                variant="shixiong"
                growing={streaming || revealing}
                highlightText={highlightText}
                highlightTestId={highlightTestId}
                typing={isTyping && !isBusy}
                trailing={showAskArrow && <AskArrow messageId={id} />}
              />
              <TypingRoom isOpen={isTyping && !isBusy} />
            </div>
          )}
          {(isTypingOnly || isBusy) && (
            <TypingIndicator messageId={id} activity={typingActivity} spaced={hasText} />
          )}
          {footerLink && !isTypingOnly && <FooterLink messageId={id} {...footerLink} />}
        </MessageBubble>
      </div>
      {inlineActionsSlot && inlineActions && onInlineAction && (
        <div className="mt-4" style={{ marginLeft: BUBBLE_INDENT }}>
          <MessageInlineActions
            messageId={id}
            slot={inlineActionsSlot}
            actions={inlineActions}
            selectedScore={inlineActionScore}
            onAction={action => onInlineAction(action, message)}
          />
        </div>
      )}
    </div>
  )
}

/** Points to where the user answers. */
const AskArrow = ({ messageId }: { messageId: string }) => (
  <span
    className="tv-chat-ask-arrow ml-6 inline-block animate-ask-bob text-cinnabar"
    {...testIdProps(`chat.ask-arrow.${messageId}`)}
  >
    ↓
  </span>
)

interface FooterLinkProps {
  messageId: string
  text: string
  onClick: () => void
}

function FooterLink({ messageId, text, onClick }: FooterLinkProps) {
  function handleClick(event: MouseEvent) {
    // The link lies inside the bubble, so its tap would otherwise go on to the elements around it.
    event.stopPropagation()
    onClick()
  }
  return (
    <TapBox
      className="tap-area relative mt-10 flex cursor-pointer items-center justify-center gap-4 border-hair border-t pt-8 pb-2 font-chat text-14 text-cinnabar"
      onClick={handleClick}
      {...testIdProps(`chat.message-footer-link.${messageId}`)}
    >
      {text}
      <span>›</span>
    </TapBox>
  )
}

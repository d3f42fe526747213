/*
 * Gathers what is pending from the chat store, the session store and the page, and draws a bar for
 * each thing that is there. The bars don't exclude one another, so several can stand together, in
 * the fixed order of the markup. Clearing a bar changes the store or calls the controller, and the
 * bar goes once its value is gone. The two actions on a failed message also pass through a guard
 * against double taps.
 */
import { useRef } from 'react'
import type { PendingAskInput } from '@/chat/engine/store/pendingRequests.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { clock } from '@/shared/clock.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import {
  composerPrefill,
  composerQuote,
  sendRetryLabel,
  sendRetryText,
  shownConversationId,
  shownSendRetry,
} from '../controller/sending/composerViews.ts'
import { QuoteLine } from '../messages/QuoteLine.tsx'
import { Notice } from './Notice.tsx'

/** What there is to know before the next message: a question to answer, a ban, its quote, one that failed, a prepared question. */
export function ComposerNotices({ controller }: { controller: ChatController }) {
  // The quote, the failed message and the prepared question are looked up for this conversation,
  // so each has to be read with the same id. The pending question and the ban are read without it.
  const conversationId = controller.useChatPage(shownConversationId)
  // While a guide is shown its chips take the place of the input row, so the quote is held back;
  // it stays in the store and shows again afterwards.
  const isGuided = controller.useChatPage(page => page.guide !== null)
  const isSendingImages = controller.useChatPage(page => page.isSendingImages)
  const bannedNotice = useSessionStore(state => state.bannedNotice)
  const question = useChatStore(chat => chat.pendingAskInput)
  const quote = useChatStore(chat => composerQuote(chat, conversationId))
  const retry = useChatStore(chat => shownSendRetry(chat, conversationId))
  const prefill = useChatStore(chat => composerPrefill(chat, conversationId))
  // One guard serves both retrying and giving up: a tap on either blocks the other for the same
  // span. With a guard for each, a quick retry and dismissal could hit two different messages.
  const tapOnce = useSingleTaps()

  return (
    <>
      {question && <AskHint {...question} />}
      {bannedNotice && (
        <Notice tid="chat.account-banned-notice">
          <Icon name="chat" size={16} color={chromeTones.accent} className="my-11 self-start" />
          <div className="min-w-0 flex-1 py-8 pr-12 leading-[1.6]">{bannedNotice}</div>
        </Notice>
      )}
      {quote && !isGuided && (
        <Notice
          tid="chat.quote-bar"
          clearLabel="撤销引用"
          onClear={() => useChatStore.getState().setPendingQuote(null)}
        >
          <div className="min-w-0 flex-1">
            <QuoteLine
              quote={quote}
              ruleHeight={13}
              ruleGap={8}
              resolveImageUrl={controller.history.resolveAttachmentImageUrl}
              tid="chat.quote-bar.line"
            />
          </div>
        </Notice>
      )}
      {isSendingImages && <Notice tid="chat.sending-images-bar">上传图片中</Notice>}
      {retry && (
        <Notice
          tid="chat.send-retry-bar"
          clearLabel="放弃重发"
          onClear={() => tapOnce(controller.sending.dismissPendingSendRetry)}
        >
          <button
            type="button"
            aria-label={sendRetryLabel(retry)}
            className="min-w-0 flex-1 cursor-pointer truncate py-8 text-left text-cinnabar-d"
            onClick={() => tapOnce(controller.sending.retryPendingSend)}
            {...testIdProps('chat.send-retry-bar.retry')}
          >
            {sendRetryText(retry)}
          </button>
        </Notice>
      )}
      {prefill && (
        <Notice
          tid="chat.pending-ask-bar"
          clearLabel="放弃待问"
          onClear={controller.sending.dismissComposerPrefill}
        >
          <div className="my-8 max-h-95 min-w-0 flex-1 overflow-y-auto overscroll-contain whitespace-pre-wrap break-words leading-[1.6]">
            {prefill.text}
          </div>
        </Notice>
      )}
    </>
  )
}

/**
 * The span includes its end: a second tap after exactly 600 ms is still ignored.
 */
const DOUBLE_TAP_MS = 600

/** The next failed message stands in the bar at once: the second of two quick taps was meant for the one before. */
function useSingleTaps() {
  // Minus infinity makes the first tap infinitely late, so it always acts. A ref keeps the time
  // across renders without causing one; a plain variable would be reset as soon as the bar is
  // drawn again.
  const tappedAtMs = useRef(Number.NEGATIVE_INFINITY)
  // The action is called without its object, so the controller methods passed in must not depend
  // on "this".
  return (act: () => unknown) => {
    const sinceTapMs = clock.now() - tappedAtMs.current
    // The phone's clock may have been set back.
    if (sinceTapMs >= 0 && sinceTapMs <= DOUBLE_TAP_MS) return
    // Only taps that act are noted. With taps at 1000, 1300 and 1700 ms the second is ignored and
    // the third acts, being 700 ms after the first. Noting comes before acting, so a tap counts
    // even if its action throws.
    tappedAtMs.current = clock.now()
    act()
  }
}

/**
 * Both forms of the hint carry this id, and only one of them is drawn at a time.
 */
const TID = 'chat.ask-input-hint'

/** The master waits for an answer in the composer. What is put to the hexagram is asked for right above the field. */
const AskHint = ({ hint, ritualMinggua }: Pick<PendingAskInput, 'hint' | 'ritualMinggua'>) =>
  ritualMinggua ? (
    <div className="mb-8 flex animate-rise-in justify-center pr-[92px]" {...testIdProps(TID)}>
      <span className="rounded-full bg-ochre-10 px-14 py-6 font-chat text-13 text-cinnabar-d">
        {hint}
        <span className="tv-chat-ask-arrow ml-4 inline-block animate-ask-bob">↓</span>
      </span>
    </div>
  ) : (
    <Notice tid={TID}>
      <Icon name="chat" size={16} color={chromeTones.accent} />
      <div className="min-w-0 flex-1 py-8 pr-12 leading-[1.6]">{hint}</div>
    </Notice>
  )

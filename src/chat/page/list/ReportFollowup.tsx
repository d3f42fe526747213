/*
 * Offers what can be done with a report once the chat has come to rest: quoting it, rating it with
 * a thumb, or sending one of its suggested questions. The report is picked from the cards of the
 * row, and its payload supplies questions, quote, subject and lock. Page and chat state then
 * decide which of the offers are open. Quoting and rating go to `messageActions`, questions to
 * `sending`.
 */
import { useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { MESSAGE_ACTION_METRICS } from '@/chat/engine/messages/messageActions.ts'
import { reportQuoteFromCard } from '@/chat/engine/quotes/buildQuote.ts'
import { isCardReportLocked } from '@/chat/engine/quotes/reportRefFromCard.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import type { IconName } from '@/ui/icons/iconName.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import {
  primaryReportCard,
  readFollowupQuestions,
  subjectRefFromReportKey,
} from '../cards/reportCardPayloads.ts'
import { canQuoteReport } from '../cards/reportRating.ts'
import { rateAnchorOf } from '../controller/actions/rateAnchor.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { BUBBLE_INDENT, CHAT_BUBBLE_MAX_WIDTH } from '../messages/bubbleMetrics.ts'

interface ReportFollowupProps {
  message: ChatMessageRecord
  cards: readonly ChatCard[]
  controller: ChatController
}

/** Below the latest report: quote it, rate it, or ask what it suggests. */
export function ReportFollowup({ message, cards, controller }: ReportFollowupProps) {
  const { messageActions, sending, useChatPage } = controller
  // Needed in full, not just this message: the newest one decides whether the chat is quiet, and
  // the search for the rating anchor goes through them too.
  const messages = useChatPage(page => page.messages)
  const isGuided = useChatPage(page => page.guide !== null)
  const isMuted = useChatPage(page => page.isRatingMuted)
  // Quiet means that no run is active and the newest message isn't among `tailDrainingIds`, where
  // it may linger after the run has ended. The selector builds a new object each time, so
  // `useShallow` compares its two fields.
  const { isQuiet, anchorId } = useChatStore(
    useShallow(state => ({
      isQuiet: !isRunActive(state.chat) && !state.tailDrainingIds.includes(messages.at(-1)?.id ?? ''),
      anchorId: rateAnchorOf(state, messages, message.id),
    })),
  )
  // Kept while the block returns null further down, for instance during the next answer, so a
  // collapsed list of questions is still collapsed afterwards. A remount opens it again.
  const [isCollapsed, setIsCollapsed] = useState(false)

  // There may be no report among the cards, which is why its payload is read with `?.` from here
  // on.
  const report = primaryReportCard(cards)
  const questions = readFollowupQuestions(report?.payload)
  const quote = reportQuoteFromCard(report, message.id)
  // While a guide is running the report counts as not quotable, even if a quote could be built.
  const canQuote = canQuoteReport({
    quotable: quote !== null && !isGuided,
    stillRatable: anchorId !== undefined,
    locked: isCardReportLocked(report?.payload),
  })
  // Muting takes away the thumbs alone; `canQuote` looks at the anchor but not at the mute.
  const canRate = anchorId !== undefined && !isMuted
  // One offer is enough. Two questions with neither quote nor rating still give a block, with just
  // the toggle in its upper line; no questions and neither of the others give nothing. This return
  // has to stay below the hooks, which must run at each drawing.
  if (!isQuiet || !(canQuote || canRate || questions.length > 0)) return null

  // Sends the question with the report as its subject. The quote is added whenever one could be
  // built, whether or not the quote button is shown; otherwise the key is left out altogether.
  const ask = (question: string) =>
    void sending.sendText(question, {
      subjectRef: subjectRefFromReportKey(report?.payload),
      ...(quote && { quote }),
    })

  return (
    <div
      className="flex animate-rise-in flex-col gap-8"
      style={{ marginLeft: BUBBLE_INDENT, width: CHAT_BUBBLE_MAX_WIDTH }}
      {...testIdProps('chat.report-followup')}
    >
      <div className="flex min-h-26 items-center" style={{ gap: MESSAGE_ACTION_METRICS.itemGap }}>
        {canQuote && (
          <FollowupButton
            icon="quote"
            label="引用这份报告"
            tid="chat.report-followup.quote"
            onClick={() => messageActions.runMessageAction('quote', { kind: 'report', message, quote })}
          />
        )}
        {canRate && (
          <>
            <FollowupButton
              icon="thumb-up"
              label="这份报告说到心里"
              tid="chat.rate-thumbs.up"
              onClick={() => messageActions.openRating(anchorId, 'up', 'thumbs')}
            />
            <FollowupButton
              icon="thumb-down"
              label="这份报告没说到心里"
              tid="chat.rate-thumbs.down"
              onClick={() => messageActions.openRating(anchorId, 'down', 'thumbs')}
            />
          </>
        )}
        {questions.length > 0 && (
          <button
            type="button"
            aria-expanded={!isCollapsed}
            className="tap-area relative ml-auto flex cursor-pointer items-center gap-3 font-chat text-12 text-ink-warm-60"
            onClick={() => setIsCollapsed(!isCollapsed)}
            {...testIdProps('chat.report-followup.toggle')}
          >
            {isCollapsed ? '展开' : '收起'}
            <Icon name={isCollapsed ? 'caret-up' : 'caret-down'} size={12} color={chromeTones.rowMuted} />
          </button>
        )}
      </div>
      {!isCollapsed &&
        questions.map(({ question }, index) => (
          <button
            key={question}
            type="button"
            className="tap-area relative cursor-pointer self-start rounded-btn border border-hair bg-paper-card px-14 py-7 text-left font-chat text-14 text-ink-soft leading-[1.4] active:bg-paper-3"
            onClick={() => ask(question)}
            {...testIdProps(`chat.report-followup.question.${index}`)}
          >
            {question}
          </button>
        ))}
    </div>
  )
}

/**
 * The button shows just an icon, so `label` is the only name that a screen reader can give it.
 */
interface FollowupButtonProps {
  icon: IconName
  label: string
  tid: string
  onClick: () => void
}

/**
 * Runs when the module loads, and thus before any drawing, so `ReportFollowup` can use the button
 * though it is defined further down. The sizes are those of the message actions.
 */
const { itemSize, iconSize, strokeWidth } = MESSAGE_ACTION_METRICS

const FollowupButton = ({ icon, label, tid, onClick }: FollowupButtonProps) => (
  <button
    type="button"
    aria-label={label}
    className="flex cursor-pointer items-center justify-center"
    style={{ width: itemSize, height: itemSize }}
    onClick={onClick}
    {...testIdProps(tid)}
  >
    <Icon name={icon} size={iconSize} strokeWidth={strokeWidth} color={chromeTones.rowMuted} />
  </button>
)

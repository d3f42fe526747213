/*
 * Decides what a pressed message or report card offers, and carries out the action that is picked.
 * Opening a menu builds a target with the quote and, for a report, the message that a rating is
 * stored with; running an action works from that target and doesn't look them up again. Menus, the
 * feedback and rating panels and the choice of reports share the page's single layer, so opening
 * one replaces another. Changes of the chat store come in through chatChanged, which can close the
 * choice of reports.
 */
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { feedbackScore } from '@/chat/engine/messages/feedback.ts'
import { isGuideMessageId } from '@/chat/engine/messages/guideMessages.ts'
import {
  asFeedbackAction,
  type MessageAction,
  messageActionsForRole,
  reportMenuActions,
} from '@/chat/engine/messages/messageActions.ts'
import { plainVisibleText } from '@/chat/engine/messages/visibleText.ts'
import { imageQuote, messageQuote, reportQuoteFromCard } from '@/chat/engine/quotes/buildQuote.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { succeeds } from '@/shared/succeeds.ts'
import { stripImagePlaceholders } from '../../messages/stripImagePlaceholders.ts'
import type { PressedRect } from '../../messages/useLongPress.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatVoice } from '../voice/createVoice.ts'
import type { ActionTarget, ReportLean } from './ChatLayer.ts'
import type { FeedbackScores } from './feedbackScores.ts'
import { hasLockedReport, isReportRated, rateAnchorOf } from './rateAnchor.ts'

export type MessageActions = ReturnType<typeof createMessageActions>

/** What can be done with a message or a report of the conversation. */
export function createMessageActions(
  { chat, copyText, liveConversationId, notifier, patchPage, useChatPage }: ChatControllerContext,
  { scores, voice }: { scores: FeedbackScores; voice: ChatVoice },
) {
  // A message that is nothing but a picture placeholder, such as "[图片: a.png]", comes out empty.
  // The menu then leaves out copying, and copyMessageText does nothing.
  const copyTextOf = ({ text }: ChatMessageRecord) => plainVisibleText(stripImagePlaceholders(text))

  /** The choices of the guided first chat take the composer's place. */
  const hasRoomForQuote = () => useChatPage.getState().guide === null

  function quoteForMessage(message: ChatMessageRecord): ChatQuote | null {
    const images = chat.getState().messageImages[message.id]
    // Pictures take precedence over the text. Without any, or when they give no quote, the
    // message's own text is quoted.
    const quote = images && imageQuote({ sourceMessageId: message.id, role: message.role, images })
    return quote ?? messageQuote(message)
  }

  async function copyMessageText(message: ChatMessageRecord) {
    const text = copyTextOf(message)
    if (!text) return
    // The outcome is turned into a boolean, so a refused clipboard ends in a toast and not in an
    // unhandled rejection.
    const isCopied = await succeeds(copyText(text))
    notifier.toast(isCopied ? '已复制' : '复制失败')
  }

  // The two kinds differ in when something is stored: a thumb on a report just opens the rating
  // panel, while one on a bubble stores its score at once and then asks for reasons.
  function rate(action: 'like' | 'dislike', { kind, message: { id }, rateAnchorId }: ActionTarget) {
    const lean = action === 'like' ? 'up' : 'down'
    if (kind === 'report') {
      // openReportCardMenu offers thumbs without an anchor just for a report that has been rated,
      // so a missing anchor can be told as that.
      if (rateAnchorId) openRating(rateAnchorId, lean, 'longpress')
      else notifier.toast('这份解读已经打过分啦')
      return
    }
    const score = feedbackScore(action)
    // The same thumb again takes the score back: with 5 stored, a like clears it and no panel
    // opens. A dislike differs from the 5, so it goes on and replaces it.
    if (chat.getState().feedbackScores[id] === score) return void scores.clearMessageFeedbackScore(id)
    // Not awaited: the panel opens while the score is still on its way to the server.
    void scores.setMessageFeedbackScore(id, score)
    patchPage({ layer: { kind: 'feedback', messageId: id, sentiment: action } })
  }

  const openRating = (anchorId: string, lean: ReportLean, source: 'thumbs' | 'longpress') =>
    patchPage({ layer: { kind: 'rating', anchorId, lean, source } })

  function runMessageAction(action: MessageAction, target: ActionTarget) {
    // Must come before the action: a like or dislike puts its own panel in the layer, and clearing
    // it afterwards would close that panel again.
    patchPage({ layer: null })
    switch (action) {
      case 'copy':
        return void copyMessageText(target.message)
      case 'voice':
        return void voice.readMessageAloud(target.message)
      case 'quote':
        // The quote goes along with the conversation it was taken in. A target without a quote
        // changes nothing.
        if (target.quote) chat.getState().setPendingQuote(target.quote, liveConversationId())
        return
      case 'like':
      case 'dislike':
        return void rate(action, target)
    }
  }

  function openMenu(target: ActionTarget, actions: readonly MessageAction[], rect: PressedRect) {
    // An empty menu is not shown, and whatever layer is open stays as it is.
    if (actions.length === 0) return
    patchPage({ layer: { kind: 'menu', target, actions, rect } })
  }

  return {
    runMessageAction,
    openRating,
    // There is no menu in between, so the target is built here. As a bubble it needs no anchor:
    // its score is stored with the message itself.
    handleInlineAction: (action: MessageAction, message: ChatMessageRecord) =>
      runMessageAction(action, { kind: 'bubble', message, quote: quoteForMessage(message) }),

    openBubbleMenu(message: ChatMessageRecord, rect: PressedRect) {
      const quote = hasRoomForQuote() ? quoteForMessage(message) : null
      const canCopy = copyTextOf(message) !== ''
      // The id decides, not whether the guide is still running, so these lines stay without thumbs
      // after it has ended.
      const canRate = !isGuideMessageId(message.id)
      // The role gives the possible actions and their order; the filter just removes. A user's
      // picture without text loses copying and keeps the quote.
      const actions = messageActionsForRole(message.role).filter(
        action =>
          (action !== 'quote' || quote) &&
          (action !== 'copy' || canCopy) &&
          (!asFeedbackAction(action) || canRate),
      )
      openMenu({ kind: 'bubble', message, quote }, actions, rect)
    },

    openReportCardMenu(message: ChatMessageRecord, card: ChatCard, rect: PressedRect) {
      const state = chat.getState()
      const quote = hasRoomForQuote() ? reportQuoteFromCard(card, message.id) : null
      // The anchor can be another message than the pressed one, as a rating may stand under the
      // end of the answer. It is undefined when this message's report can't be rated now.
      const rateAnchorId = rateAnchorOf(state, useChatPage.getState().messages, message.id)
      // Without either, a thumb would say that the report has been rated.
      const isRateable = rateAnchorId !== undefined || isReportRated(state, message)
      // One locked report among the message's cards is enough, even if the pressed card is another
      // one.
      const isLocked = hasLockedReport(state.messageCards[message.id])
      // A report that can't be rated is passed as locked, which drops the thumbs. With an anchor
      // they open the rating; with just a stored score they lead to the toast; with neither, the
      // quote is all that can remain.
      const actions = reportMenuActions({ quotable: quote !== null, locked: isLocked || !isRateable })
      openMenu({ kind: 'report', message, quote, rateAnchorId }, actions, rect)
    },

    selectReport: () => patchPage({ layer: { kind: 'reports' } }),
    closeLayer: () => patchPage({ layer: null }),

    /** What is to be asked about a report now stands in the composer: the choice of reports would hide it. */
    chatChanged({ pendingComposerPrefill, pendingQuote }: ChatStoreState, before: ChatStoreState) {
      // Other layers are left alone: a quote set from a menu must not close what has been opened
      // since.
      if (useChatPage.getState().layer?.kind !== 'reports') return
      // Compared by identity, as each change of the store comes through here. A question that was
      // pending before doesn't count, nor does one that has just been used up and is now null.
      const isPrepared = pendingComposerPrefill && pendingComposerPrefill !== before.pendingComposerPrefill
      if (isPrepared || (pendingQuote && pendingQuote !== before.pendingQuote)) patchPage({ layer: null })
    },
  }
}

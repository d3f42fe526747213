import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import { isReplyTyping } from '../answers/messageViews.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { MessageScroller } from './MessageScroller.ts'

/** This close to its newest end, the list counts as being there. */
const STICK_TO_BOTTOM_PX = 48
/** Far enough that the list isn't at its end again once the topics below it have made room. */
const READ_OLDER_PX = 320
const STICK_TO_BOTTOM_DELAY_MS = 80
const FIRST_STICK_DELAY_MS = 20
/** Several changes in a row are looked at once. */
const FOLLOW_SCROLL_DELAY_MS = 24
/** A list that moved a moment ago may be under the user's finger. */
const REST_MS = 150

export type ListFollowing = ReturnType<typeof createListFollowing>

/** Keeps the list at its newest end for whoever reads there, and counts what others have missed. */
export function createListFollowing({ chat, clock, useChatPage, patchPage }: ChatControllerContext) {
  let list: MessageScroller | null = null
  /** From the newest end, after the last scroll. New content doesn't change it. */
  let offsetPx = 0
  let movedAt = 0
  /** Something came in while the list was at its end. */
  let hasGrown = false
  /** What the list showed last; null before the first content of a conversation. */
  let shownContent: string | null = null
  const known = new Set<string>()
  let unreadIds: readonly string[] = []
  let cancelRecount = () => {}
  let cancelStick = () => {}

  const isStuck = () => offsetPx <= STICK_TO_BOTTOM_PX

  function setUnread(ids: readonly string[]) {
    unreadIds = ids
    patchPage({ unreadCount: ids.length })
  }

  /** Answers that the user hasn't been shown; the history counts as read. */
  function takeNewAnswers(): string[] {
    const answers = chat
      .getState()
      .chat.messages.filter(
        ({ id, role, text, fromHistory }) =>
          role === 'avatar' && !fromHistory && !known.has(id) && hasVisibleText(text),
      )
    for (const { id } of answers) known.add(id)
    return answers.map(({ id }) => id)
  }

  function markAllRead() {
    cancelRecount()
    takeNewAnswers()
    setUnread([])
  }

  const scrollToNewest = () =>
    void clock.frame(() => {
      offsetPx = 0
      hasGrown = false
      list?.scrollToNewest()
    })

  function stickToBottom() {
    markAllRead()
    scrollToNewest()
  }

  function recount() {
    if (!isStuck()) {
      if (list && unreadIds.length > 0) setUnread(list.idsBelow(unreadIds))
      return
    }
    markAllRead()
    const restsInMs = movedAt + REST_MS - clock.now()
    if (!hasGrown || offsetPx === 0) hasGrown = false
    else if (restsInMs > 0) recountSoon(restsInMs)
    else scrollToNewest()
  }

  function recountSoon(delayMs: number) {
    cancelRecount()
    cancelRecount = clock.after(delayMs, recount)
  }

  function stickSoon(delayMs = STICK_TO_BOTTOM_DELAY_MS) {
    cancelStick()
    cancelStick = clock.after(delayMs, stickToBottom)
  }

  /** Changes with all that can make the list longer. */
  function contentSignal(): string {
    const state = chat.getState()
    const { messages } = useChatPage.getState()
    const last = messages.at(-1)
    return [
      messages.length,
      last?.id,
      last?.text.length,
      state.chat.streamingId,
      state.chat.activeRunId,
      isReplyTyping(state),
      state.inlineCards.length,
      Object.keys(state.pendingAsyncJobs).length,
      state.suggestions.find(({ messageId }) => !state.tailDrainingIds.includes(messageId))?.messageId,
    ].join(':')
  }

  return {
    stickToBottom,
    stickSoon,

    attach(attached: MessageScroller) {
      list = attached
      offsetPx = 0
      return () => {
        if (list === attached) list = null
      }
    },

    /** Another conversation: its first content is shown from its newest end. */
    reset() {
      cancelRecount()
      known.clear()
      offsetPx = 0
      shownContent = null
      patchPage({ isReadingOlder: false })
      setUnread([])
    },

    contentChanged() {
      const content = contentSignal()
      if (content === shownContent) return
      const isFirst = shownContent === null
      shownContent = content
      if (isFirst) {
        markAllRead()
        stickSoon(FIRST_STICK_DELAY_MS)
        return
      }
      const added = takeNewAnswers()
      if (added.length > 0) unreadIds = [...unreadIds, ...added]
      hasGrown ||= isStuck()
      recountSoon(FOLLOW_SCROLL_DELAY_MS)
    },

    /** The user has moved the list. */
    scrolledTo(offset: number) {
      offsetPx = offset
      movedAt = clock.now()
      if (!isStuck()) hasGrown = false
      if (isStuck()) patchPage({ isReadingOlder: false })
      else if (offset > READ_OLDER_PX) patchPage({ isReadingOlder: true })
      recountSoon(0)
    },

    /** The page is in front again, and what it shows can be seen. */
    recount: () => recountSoon(0),

    stop() {
      cancelRecount()
      cancelStick()
    },
  }
}

import { messageDomId } from '@/chat/engine/messages/messageDomId.ts'

/** The scrolling element, as the controller sees it. Its offset 0 is the newest end. */
export interface MessageScroller {
  scrollToNewest(): void
  /** Those of the messages that the user can only see by scrolling down. */
  idsBelow(messageIds: readonly string[]): readonly string[]
}

/** What a scrolling element says of itself. */
export type ScrollMetrics = Pick<Element, 'scrollTop' | 'scrollHeight' | 'clientHeight'>

export function domMessageScroller(element: HTMLElement): MessageScroller {
  return {
    scrollToNewest() {
      element.scrollTop = 0
    },
    idsBelow(messageIds) {
      const { bottom, height } = element.getBoundingClientRect()
      // A covered page has no size: nobody has seen anything there.
      if (height === 0) return messageIds
      return messageIds.filter(id => {
        const row = element.querySelector(`#${messageDomId(id)}`)
        return !row || row.getBoundingClientRect().top > bottom
      })
    },
  }
}

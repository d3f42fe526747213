/** Positions in the viewport, in pixels. */
export interface MessageLayout {
  viewportBottom: number
  contentBottom: number
  messageTopById: Readonly<Record<string, number | undefined>>
}

/** The list's offset counts from its newest end and falls below 0 towards the oldest. */
export interface ScrollMetrics {
  scrollTop: number
  scrollHeight: number
  clientHeight: number
}

/** The scrolling element, as the session sees it. */
export interface MessageList {
  /** Null while the page is covered and has no size. */
  measure(messageIds: readonly string[]): MessageLayout | null
  scrollToNewest(): void
  height(): number
}

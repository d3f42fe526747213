/** Fixed ids, for whatever measures the list from outside. */
export const MESSAGE_SCROLL_ID = 'tv-chat-message-scroll'
export const MESSAGE_CONTENT_ID = 'tv-chat-message-content'
export const SCROLL_BOTTOM_ANCHOR_ID = 'tv-chat-scroll-bottom'

/** On the element that is as high as the window. */
export const CHAT_ROOT_CLASS = 'tv-chat-root'

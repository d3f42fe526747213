/** How much of its row a bubble or a card may take. */
export const CHAT_BUBBLE_MAX_WIDTH = '78%'
/** In fixed pixels, like the avatars of the kit. */
export const CHAT_AVATAR_SIZE = 38
/** Puts what belongs to a message under its bubble, past the avatar. */
export const BUBBLE_INDENT = 48

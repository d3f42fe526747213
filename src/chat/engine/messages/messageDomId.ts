const MESSAGE_DOM_ID_PREFIX = 'tv-chat-message-'
const READABLE_LENGTH = 36

/** The id of a message's element: safe in a selector, and its own for every message. */
export function messageDomId(messageId: string): string {
  const readable = messageId.replace(/[^A-Za-z0-9_-]/g, '_').slice(0, READABLE_LENGTH) || 'm'
  return `${MESSAGE_DOM_ID_PREFIX}${readable}-${djb2XorHash(messageId)}`
}

export function djb2XorHash(text: string): string {
  let hash = 5381
  for (let i = 0; i < text.length; i++) hash = Math.imul(33, hash) ^ text.charCodeAt(i)
  return (hash >>> 0).toString(36)
}

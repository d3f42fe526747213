/*
 * Chinese labels for the message actions; the type demands one for each.
 */
import type { MessageAction } from '@/chat/engine/messages/messageActions.ts'

export const MESSAGE_ACTION_LABELS: Readonly<Record<MessageAction, string>> = {
  copy: '复制',
  voice: '朗读',
  quote: '引用',
  like: '喜欢',
  dislike: '不喜欢',
}

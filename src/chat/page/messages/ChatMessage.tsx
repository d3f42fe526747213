/*
 * Picks the view of one chat message by its role. The master's and the user's views take over all
 * props, while a system message is drawn right here and uses only its id, its text and `domId`.
 */
import { memo } from 'react'
import { ChatBubble } from '@/ui/ChatBubble.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatMessageProps } from './ChatMessageProps.ts'
import { MasterMessage } from './MasterMessage.tsx'
import { UserMessage } from './UserMessage.tsx'

export const ChatMessage = memo((props: ChatMessageProps) => {
  const { message, domId } = props
  switch (message.role) {
    case 'avatar':
      return <MasterMessage {...props} />
    case 'user':
      return <UserMessage {...props} />
    case 'system':
      return (
        <div id={domId} {...testIdProps(`chat.message.system.${message.id}`)}>
          <ChatBubble kind="sys">{message.text}</ChatBubble>
        </div>
      )
  }
})

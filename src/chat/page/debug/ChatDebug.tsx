/*
 * Fills one of three places in the chat page with debug views, chosen by `part`. Two switches,
 * each in a store of its own, decide what appears: one for tool calls, one for the input and
 * output of the model. With both off, none of the places shows anything.
 */
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { useLlmIoDebugStore } from '@/state/llmIoDebugStore.ts'
import { useToolDebugStore } from '@/state/toolDebugStore.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { LlmIoOverlay } from './LlmIoOverlay.tsx'
import { ReportLlmIoChips } from './ReportLlmIoChips.tsx'
import { ToolCardModeToggle } from './ToolCardModeToggle.tsx'
import { MessageToolCards, OrphanToolCards } from './ToolCards.tsx'

/** The place in the page that is to be filled. */
type ChatDebugProps =
  | { part: 'page' }
  | { part: 'message'; message: ChatMessageRecord; cards: readonly ChatCard[]; controller: ChatController }
  | { part: 'tail'; controller: ChatController }

export default function ChatDebug(props: ChatDebugProps) {
  // Both switches are read before the `switch`, since hooks must run in the same order at each
  // render; so the tail watches the model switch too, though it only shows tools.
  const showsTools = useToolDebugStore(({ toolDebugEnabled }) => toolDebugEnabled)
  const showsModel = useLlmIoDebugStore(({ llmIoDebugEnabled }) => llmIoDebugEnabled)
  switch (props.part) {
    case 'page':
      return (
        <>
          {showsTools && <ToolCardModeToggle />}
          {showsModel && <LlmIoOverlay />}
        </>
      )
    case 'message':
      return (
        <>
          {showsTools && <MessageToolCards messageId={props.message.id} controller={props.controller} />}
          {showsModel && <ReportLlmIoChips cards={props.cards} />}
        </>
      )
    case 'tail':
      return showsTools && <OrphanToolCards controller={props.controller} />
  }
}

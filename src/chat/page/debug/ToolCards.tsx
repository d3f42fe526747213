/*
 * Puts the tool calls of a conversation in their places: under the message they belong to, or in a
 * rail of their own if none is known. Both views use the same hook, which joins four tables of the
 * chat store with the page's messages into a map by message id and a list of orphans. In
 * `collapsed` mode the calls of a message shrink to a summary chip, while orphans stay separate
 * cards.
 */
import { useMemo } from 'react'
import { useShallow } from 'zustand/react/shallow'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { useToolDebugStore } from '@/state/toolDebugStore.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { BUBBLE_INDENT } from '../messages/bubbleMetrics.ts'
import { collectToolCards } from './collectToolCards.ts'
import { ToolCard } from './ToolCard.tsx'
import { ToolSummaryChip } from './ToolSummaryChip.tsx'
import { summarizeToolCalls } from './toolCallSummary.ts'

function useToolCards({ useChatPage }: ChatController) {
  const messages = useChatPage(page => page.messages)
  // The selector builds a new object at each call. `useShallow` gives back the previous one while
  // the four tables are the same; without it, each check would look like a change, and the memo
  // below would never hold.
  const tables = useChatStore(
    useShallow(({ inlineCards, historyToolUses, historyToolResults, pendingAsyncJobs }) => ({
      inlineCards,
      historyToolUses,
      historyToolResults,
      pendingAsyncJobs,
    })),
  )
  // Goes by identity, so a table changed in place would go unnoticed. The memo belongs to one
  // component: each message shown collects the cards for itself.
  return useMemo(() => collectToolCards(tables, messages), [tables, messages])
}

interface MessageToolCardsProps {
  messageId: string
  controller: ChatController
}

/** The tools that the master used for a message. */
export function MessageToolCards({ messageId, controller }: MessageToolCardsProps) {
  const cards = useToolCards(controller).byMessage.get(messageId) ?? []
  const mode = useToolDebugStore(({ toolCardMode }) => toolCardMode)
  // Comes after the hooks, which must run at each render, with or without cards.
  if (cards.length === 0) return null
  return (
    <div className="flex flex-col gap-6" style={{ paddingLeft: BUBBLE_INDENT }}>
      {mode === 'collapsed' ? (
        <div {...testIdProps(`chat.tool-summary-wrap.${messageId}`)}>
          <ToolSummaryChip summary={summarizeToolCalls(cards)} />
        </div>
      ) : (
        <ToolCardList cards={cards} tid="chat.tool-card-wrap" />
      )}
    </div>
  )
}

/** Tools whose message nobody knows. */
export function OrphanToolCards({ controller }: { controller: ChatController }) {
  const { orphans } = useToolCards(controller)
  if (orphans.length === 0) return null
  return (
    <div
      className="flex flex-col gap-6 px-14 pt-18 font-ui text-12 text-ink-faint"
      {...testIdProps('chat.tool-card-orphan-rail')}
    >
      调试工具(未定位)
      <ToolCardList cards={orphans} tid="chat.tool-card-orphan" />
    </div>
  )
}

const ToolCardList = ({ cards, tid }: { cards: readonly ChatCard[]; tid: string }) =>
  cards.map(({ id, toolName, args, status, payload }) => {
    // Any status but the two final ones counts as running, a missing one included; the payload is
    // then held back, as the call has no result yet.
    const state = status === 'done' || status === 'error' ? status : 'running'
    return (
      <div key={id} {...testIdProps(`${tid}.${id}`)}>
        <ToolCard
          toolName={toolName}
          args={args}
          status={state}
          result={state === 'running' ? undefined : payload}
        />
      </div>
    )
  })

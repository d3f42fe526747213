import { Spinner } from '@/pagestack/Spinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatSession } from '../session/createChatSession.ts'
import { ChatEmptyState } from './ChatEmptyState.tsx'

interface ListHeadProps {
  session: ChatSession
  isEmpty: boolean
}

/** What stands above the oldest message, or in place of the messages. */
export function ListHead({ session, isEmpty }: ListHeadProps) {
  const isLoadingOlder = session.usePage(page => page.isLoadingOlder)
  const isLoading = session.usePage(
    ({ place, history }) =>
      place.kind === 'preparing' || (place.kind === 'conversation' && history === 'loading'),
  )
  if (isEmpty && isLoading) {
    return (
      <div className="flex flex-1 items-center justify-center text-ink-ghost">
        <Spinner className="size-28 animate-mask-in [animation-delay:500ms]" />
      </div>
    )
  }
  if (isEmpty) return <ChatEmptyState />
  if (!isLoadingOlder) return null
  return (
    <div
      className="flex h-28 shrink-0 items-center justify-center font-chat text-12 text-ink-ghost"
      {...testIdProps('chat.history-status')}
    >
      正在载入更早消息
    </div>
  )
}

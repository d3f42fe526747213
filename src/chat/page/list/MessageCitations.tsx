import type { CitationEntry } from '@/chat/engine/store/ChatStoreState.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { BUBBLE_INDENT } from '../messages/bubbleMetrics.ts'

/** The books that an answer leans on. */
export const MessageCitations = ({ messageId, items }: CitationEntry) => (
  <div
    className="flex flex-wrap items-center gap-6 font-chat text-12 text-ink-faint"
    style={{ paddingLeft: BUBBLE_INDENT }}
    {...testIdProps(`chat.citations.${messageId}`)}
  >
    出处
    {items.map(({ n, label }) => (
      <span key={n} className="rounded-full border border-hair px-8 py-2">
        {n}·{label}
      </span>
    ))}
  </div>
)

/*
 * Fills the space above the messages. If there are messages, that is at most a line saying that
 * older ones are loading. If there are none, `reasonForNoMessages` boils the page state down to
 * one word, and the switch in `ListHead` turns it into a spinner, a failure with a retry button,
 * topics to pick from or the greeting.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Spinner } from '@/pagestack/Spinner.tsx'
import { Button } from '@/ui/Button.tsx'
import { Typography } from '@/ui/Typography.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatPageState } from '../controller/ChatPageState.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { NewTopicGuide } from './NewTopicGuide.tsx'

interface ListHeadProps {
  controller: ChatController
  isEmpty: boolean
}

/** What stands above the oldest message, or in place of the messages. */
export function ListHead({ controller, isEmpty }: ListHeadProps) {
  const isLoadingOlder = controller.useChatPage(page => page.isLoadingOlder)
  // The selector gives back a plain string, so changes of the page state that leave the word the
  // same don't draw this again.
  const absence = controller.useChatPage(reasonForNoMessages)
  const topics = controller.topics.useDraftTopics(({ questions }) => questions)
  const queries = useQueryClient()

  /** What else the page lacks has most likely failed with the messages. */
  function retry() {
    // The page calls the same function whenever it is shown, so a retry takes the path of coming
    // back to the page.
    controller.pageShown()
    // Limited to queries that are in use and ended in an error; those that hold good data aren't
    // asked again.
    void queries.refetchQueries({ type: 'active', predicate: ({ state }) => state.status === 'error' })
  }

  // Has to come before the switch: `absence` is worked out even when there are messages, and means
  // nothing then.
  if (!isEmpty) return isLoadingOlder && <LoadingOlder />
  switch (absence) {
    case 'loading':
      return (
        <div className="flex flex-1 items-center justify-center text-ink-ghost">
          <Spinner className="size-28 animate-mask-in [animation-delay:500ms]" />
        </div>
      )
    case 'failed':
      return <LoadFailure onRetry={retry} />
    case 'none':
      return topics.length > 0 ? (
        <NewTopicGuide
          topics={topics.map(({ question }) => question)}
          onPick={controller.topics.pickDraftTopic}
        />
      ) : (
        <ChatEmptyState />
      )
  }
}

/**
 * The order counts. A conversation whose history is 'failed' while `isLoadingOlder` is true gives
 * 'loading', so the spinner takes the place of the error during a new attempt. A place that is no
 * conversation gives 'none' without a look at its history. Any history other than 'ready' is
 * passed on as it is, so a new value there needs a case in the switch.
 */
function reasonForNoMessages({ place, history, isLoadingOlder }: ChatPageState) {
  if (place.kind === 'preparing' || isLoadingOlder) return 'loading'
  if (place.kind === 'failed') return 'failed'
  return place.kind !== 'conversation' || history === 'ready' ? 'none' : history
}

const LoadingOlder = () => (
  <div
    className="flex h-28 shrink-0 items-center justify-center font-chat text-12 text-ink-ghost"
    {...testIdProps('chat.history-status')}
  >
    正在载入更早消息
  </div>
)

const LoadFailure = ({ onRetry }: { onRetry: () => void }) => (
  <div
    className="flex flex-1 flex-col items-center justify-center gap-16 font-chat text-15 text-ink-soft"
    role="alert"
  >
    消息没能载入
    <Button variant="secondary" onClick={onRetry} {...testIdProps('chat.history-retry')}>
      重试
    </Button>
  </div>
)

/** Comes a moment late: a conversation that is still opening isn't empty. */
export const ChatEmptyState = () => (
  <div
    className="flex min-h-[360px] animate-mask-in flex-1 flex-col items-center justify-center gap-18 text-ink-soft [animation-delay:200ms]"
    {...testIdProps('chat.empty-state')}
  >
    <div className="flex size-76 items-center justify-center rounded-full border border-hair bg-paper-card font-brush text-36 text-ink-soft shadow-paper">
      道
    </div>
    <Typography level="handwritten">有什么想说的，慢慢说</Typography>
  </div>
)

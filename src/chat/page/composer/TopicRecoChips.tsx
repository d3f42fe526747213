/*
 * Shows the offer of other topics as chips in a row that unfolds above its content's natural
 * height and folds away again. The offer, its room and its movement come from the controller's
 * topics store, the ban from the session. A tapped chip goes to `pickTopicRecommendation`.
 */
import { useSessionStore } from '@/state/sessionStore.ts'
import { classNames } from '@/ui/classNames.ts'
import { useLastVisible } from '@/ui/layers/useLastVisible.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { SuggestionChips } from '../messages/SuggestionChips.tsx'

/** Three other topics, while nothing else goes on. They make their room slowly: someone may be reading above. */
export function TopicRecoChips({ controller: { topics } }: { controller: ChatController }) {
  // Three narrow selectors instead of one that builds an object: each returns a value from the
  // store, so an unrelated change there causes no render.
  const offer = topics.useOffer(state => state.offer)
  const hasRoom = topics.useOffer(state => state.isShown)
  // While the row moves it takes no pointer, so a tap can't land on a chip that is sliding past.
  const isMoving = topics.useOffer(state => state.isMoving)
  const isBanned = useSessionStore(({ bannedNotice }) => bannedNotice !== null)
  // A ban hides the row without touching the offer, which shows again if the ban is lifted while
  // it still has room.
  const isShown = hasRoom && !isBanned
  // The row takes 300 ms to fold, so its text is still in view after `isShown` turns false. The
  // empty list stands in when there are no questions to draw.
  const questions = useLastVisible(isShown, offer?.questions) ?? []
  return (
    <div
      inert={!isShown}
      className={classNames(
        'grid transition-[grid-template-rows,opacity] duration-300 ease-out',
        isShown ? 'grid-rows-[1fr]' : 'grid-rows-[0fr] opacity-0',
        isMoving && 'pointer-events-none',
      )}
    >
      <div className="min-h-0 overflow-hidden" {...(isShown && testIdProps('chat.topic-reco'))}>
        <p className="mb-8 text-center font-chat text-12 text-ink-ghost">聊聊新话题</p>
        <SuggestionChips
          options={questions.map(({ question }) => question)}
          onPick={topics.pickTopicRecommendation}
        />
        <div className="h-10" />
      </div>
    </div>
  )
}

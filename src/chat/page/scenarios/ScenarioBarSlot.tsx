/*
 * Reserves a strip of fixed height for the suggested questions and decides when that strip folds
 * away. Session, profile, chat state and the composer's panel together say whether there is room;
 * the bar itself is loaded late and drawn inside once both it and the list are there. Folding
 * animates the grid row from 1fr to 0fr, so the content keeps its height and is clipped.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { useScenarios } from '@/state/hooks/skillHooks.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { useLateComponent } from '../layout/useLateComponent.ts'

/** Keeps the room of the suggested questions from the first drawing: the conversation mustn't jump when they come. */
export function ScenarioBarSlot({ controller }: { controller: ChatController }) {
  const isSignedIn = useSessionStore(({ token }) => token !== null)
  const { data: list, isPending } = useScenarios(isSignedIn)
  // The hook stands first because `&&` would skip it after a false value, and hooks must run on
  // every drawing. A pending list keeps the room; one that arrives empty gives it up.
  const hasRoom = useHasRoom(controller) && isSignedIn && (isPending || Boolean(list?.scenarios.length))
  const isMoving = controller.topics.useOffer(state => state.isMoving)
  // Without room or list this passes null, so the bar's code isn't asked for on behalf of a strip
  // that is folded.
  const Bar = useLateComponent(() => import('./ScenarioBar.tsx'), hasRoom && list ? list : null)

  // Opacity alone would leave the folded capsules reachable by keyboard and screen reader; `inert`
  // takes them out.
  return (
    <div
      inert={!hasRoom}
      className={classNames(
        'relative grid shrink-0 transition-[grid-template-rows,opacity,translate] duration-200 ease-out',
        hasRoom ? 'grid-rows-[1fr]' : 'translate-y-8 grid-rows-[0fr] opacity-0',
        isMoving && 'pointer-events-none',
      )}
      {...testIdProps('chat.scenario-bar')}
    >
      {/* Messages fade away before they reach it. */}
      <div className="pointer-events-none absolute inset-x-0 bottom-full h-16 bg-linear-to-t from-paper to-transparent" />
      <div className="min-h-0 overflow-hidden">
        <div className="h-54 pt-10">{Bar && list && <Bar controller={controller} list={list} />}</div>
      </div>
    </div>
  )
}

/** The keyboard, a ritual, a ban and the guided first chat leave none. */
function useHasRoom({ composerPanel }: ChatController): boolean {
  const isTyping = composerPanel.usePanel(({ mode }) => mode === 'keyboard')
  const hasRitual = useChatStore(({ activeRitual }) => activeRitual !== null)
  const isBanned = useSessionStore(({ bannedNotice }) => bannedNotice !== null)
  const { data: profile } = useProfileMe(
    useSessionStore(({ token }) => token !== null),
    quietApiClient,
  )
  // Just an explicit null closes the strip. While the profile is loading the value is undefined,
  // which counts as room, so the strip doesn't start folded and then open.
  return !isTyping && !hasRitual && !isBanned && profile?.onboardingGuideCompletedAt !== null
}

/*
 * Joins two separate sources of topics, one for conversations that exist and one for drafts, into
 * a single object for the page. Each source keeps its own store and decides by itself when to ask;
 * only openScenario changes the page state from here. Neither source watches anything until open
 * is called.
 */
import type { Scenario } from '@/shared/chat/parseScenarioList.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatSending } from '../sending/createSending.ts'
import { createDraftTopics } from './draftTopics.ts'
import { createRecommendedTopics } from './recommendedTopics.ts'

export type ChatTopics = ReturnType<typeof createTopics>

/** What the page suggests to talk about. */
export function createTopics(
  context: ChatControllerContext,
  needs: { composerPanel: ComposerPanel; sending: ChatSending },
) {
  const recommended = createRecommendedTopics(context, needs)
  const draft = createDraftTopics(context, needs.sending)

  return {
    /** The question of a capsule, before it is sent. */
    openScenario: (scenario: Scenario) => context.patchPage({ layer: { kind: 'scenario', scenario } }),

    useOffer: recommended.useOffer,
    pickTopicRecommendation: recommended.pickTopicRecommendation,
    /** The user does something that neither store tells of. */
    engage: recommended.engage,
    touchChanged: recommended.touchChanged,

    useDraftTopics: draft.useDraftTopics,
    pickDraftTopic: draft.pickDraftTopic,

    // The returned function ends the subscriptions of both sources. pageHidden reaches only the
    // recommended topics, so those of a draft stay.
    open(): () => void {
      const stops = [recommended.open(), draft.open()]
      return () => {
        for (const stop of stops) stop()
      }
    },
    pageHidden: recommended.pageHidden,
  }
}

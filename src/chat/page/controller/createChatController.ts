import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { createFeedbackScores } from './actions/feedbackScores.ts'
import { createMessageActions } from './actions/messageActions.ts'
import { createReportUnlocking } from './actions/reportUnlocking.ts'
import { createLaunchSkill } from './actions/skillLaunching.ts'
import { createAnswers } from './answers/createAnswers.ts'
import { createChatControllerContext } from './ChatControllerContext.ts'
import { type ChatControllerDeps, chatControllerDeps } from './chatControllerDeps.ts'
import { createComposerPanel } from './composerPanel/createComposerPanel.ts'
import type { ChatPageAddress } from './conversations/conversationPlace.ts'
import { createConversations } from './conversations/createConversations.ts'
import { createGuide } from './guide/createGuide.ts'
import { createHistory } from './history/createHistory.ts'
import { createRitualGate } from './ritual/createRitualGate.ts'
import { createRitualPosition } from './ritual/createRitualPosition.ts'
import { createSending } from './sending/createSending.ts'
import { createTopics } from './topics/createTopics.ts'
import { createVoice } from './voice/createVoice.ts'

export type ChatController = ReturnType<typeof createChatController>

/**
 * The logic of the chat page, a folder a topic. The page makes one controller and opens it while it is mounted;
 * its components select from `useChatStore` (the conversation's content) and from `useChatPage`, and call the
 * topics.
 *
 * Selectors for both stores: `composerViews.ts` (quote bar, retry bar, prepared question, whether something
 * can be sent), `messageViews.ts` (typing, running tool, last answer), `chatHeaderTitle.ts`,
 * `conversationRows.ts` (the panel's model), `messageWindow.ts` (blocks of history).
 */
export function createChatController(
  address: ChatPageAddress,
  deps: ChatControllerDeps = chatControllerDeps,
) {
  const context = createChatControllerContext(deps)
  const { chat, login, useChatPage } = context

  const composerPanel = createComposerPanel(context)
  const history = createHistory(context, {
    isToldByStream: (runId): boolean => answers.isToldByStream(runId),
    onMissing: () => void conversations.replaceMissing(),
    onNewest: newest => sending.findUnheard(newest),
    onRenewed: () => answers.forgetLost(),
  })
  const answers = createAnswers(context, { history })
  const ritual = createRitualPosition(context, {
    answersExit: (skillId): boolean => skillId === 'skill.ceming' && guide.skillAborted(),
    onExitHeard: answers.search,
    answersTold: answers.told,
  })
  const conversations = createConversations(context, {
    address,
    leave,
    arrive(binding) {
      guide.arrive()
      history.open(binding)
      answers.arrive(binding)
      sending.arrive()
      ritual.arrive(binding !== null)
    },
    adopt(binding) {
      history.adopt(binding)
      answers.adopt(binding)
    },
  })
  const feedback = createFeedbackScores(context)
  const beginRitual = createRitualGate(context, { composerPanel, history, ritual })
  const sending = createSending(context, {
    answers,
    conversations,
    history,
    beginRitual,
    speakAgain: (message, to) => voice.speakAgain(message, to),
  })
  const topics = createTopics(context, { composerPanel, sending })
  const launchSkill = createLaunchSkill(context, { beginRitual, sending })
  const guide = createGuide(context, { address, answers, history, launchSkill, sending })
  const voice = createVoice(context, { answers, composerPanel, history, sending })
  const messageActions = createMessageActions(context, { scores: feedback, voice })

  /** What is still on its way belongs to the conversation that is left. */
  function leave() {
    voice.leave()
    guide.leave()
    answers.leave()
    ritual.leave()
    history.leave()
  }

  function chatChanged(state: ChatStoreState, before: ChatStoreState) {
    if (!context.isInCharge()) return
    answers.chatChanged(state, before)
    ritual.chatChanged(state, before)
    history.chatChanged(state, before)
    guide.chatChanged(state, before)
    voice.chatChanged(state, before)
    messageActions.chatChanged(state, before)
    if (state.activeRitual && !before.activeRitual) {
      composerPanel.dispatch({ type: 'collapse', reason: 'ritual-fullscreen' })
    }
  }

  return {
    /** A hook that takes a selector, as `useChatStore` does. */
    useChatPage,
    composerPanel,
    conversations,
    history,
    sending,
    topics,
    guide,
    voice,
    feedback,
    messageActions,
    reportUnlocking: createReportUnlocking(context, address.key),
    launchSkill,
    ritual,

    /** For as long as the page is mounted; the answer closes the controller. */
    open(): () => void {
      const stopListening = [
        chat.subscribe(chatChanged),
        login.subscribe(
          ({ token, sessionNumber }) => `${token !== null} ${sessionNumber}`,
          conversations.enter,
        ),
        deps.registerLogoutCleanup(leave),
        sending.open(),
        guide.open(),
        topics.open(),
      ]
      conversations.enter()
      void voice.restore()
      return () => {
        for (const stop of stopListening) stop()
        conversations.close()
        voice.close()
        history.stop()
        composerPanel.stop()
      }
    },

    pageHidden: topics.pageHidden,
    /** The page is in front again, after another page or another app. */
    pageShown() {
      const generation = context.bindingGeneration()
      conversations.pageShown()
      void voice.restore()
      // A conversation that was opened anew finds all this by itself.
      if (generation !== context.bindingGeneration()) return
      history.pageShown()
      sending.pageShown()
      answers.catchUp()
      ritual.pageShown()
    },
  }
}

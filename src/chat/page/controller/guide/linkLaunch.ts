import { ASK_QUESTION_ID, mergeLaunchPrompt } from '@/chat/engine/launch/skillLaunch.ts'
import { waitForHydration } from '@/state/waitForHydration.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatPageState } from '../ChatPageState.ts'
import { urlWithoutLaunchParams } from '../conversations/chatAddress.ts'
import type { ChatPageAddress } from '../conversations/conversationPlace.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { RITUAL_FIRST_TEXT } from '../ritual/createRitualPosition.ts'
import { composerPrefill } from '../sending/composerViews.ts'
import type { ChatSending } from '../sending/createSending.ts'
import type { SendTextOptions } from '../sending/SendTextOptions.ts'
import { type AutoStartIntent, resolveAutoStartIntent } from './autoStartIntent.ts'
import { isMasterListening } from './isMasterListening.ts'

interface Launch {
  text: string
  options: SendTextOptions
}

export interface LinkLaunchNeeds {
  address: ChatPageAddress
  answers: ChatAnswers
  history: ChatHistory
  sending: ChatSending
}

/** Starts what the page's address promises, once. */
export function createLinkLaunch(
  context: ChatControllerContext,
  { address: { key, query }, answers, history, sending }: LinkLaunchNeeds,
) {
  const { chat, login, notifier, pageStack, profile, requireLogin } = context
  let isOpen = resolveAutoStartIntent(query) !== null
  let isBusy = false
  /** What the user does by hand, another message or another conversation, raises it. */
  let generation: number | null = null
  /** Couldn't be sent: its text is in the composer or in the bar above it. */
  let unsent: Launch | null = null
  /** Who was chosen for the match that it starts: while an older one goes on, nobody finds them. */
  let partnerId: string | null = null

  /** Stands for its words while they wait: see `showOutgoing`. */
  const bubble = {}

  const ownAddress = () => pageStack.pages().find(page => page.key === key)?.fullPath

  /** The user has done nothing else since they came. */
  function isWanted(): boolean {
    if (!isOpen || !context.shownBinding()) return false
    generation ??= context.bindingGeneration()
    if (generation !== context.bindingGeneration() || (unsent && !isOffered(unsent))) {
      isOpen = false
    }
    return isOpen
  }

  const isReady = () => isWanted() && isMasterListening(context, answers)

  /** The user has changed or put away the words otherwise: they are theirs now. */
  function isOffered({ text }: Launch): boolean {
    const { composing, pendingSendRetry } = chat.getState()
    return composing === text || pendingSendRetry?.text === text
  }

  async function readIntent() {
    const subjectId = query.subjectId?.trim()
    const contacts = subjectId
      ? await profile.load().then(
          ({ contacts }) => contacts,
          () => [],
        )
      : []
    return resolveAutoStartIntent(query, contacts.find(({ id }) => id === subjectId)?.label)
  }

  function preparedQuestion() {
    const prefill = composerPrefill(chat.getState(), context.liveConversationId())
    return prefill?.artifactId === ASK_QUESTION_ID ? prefill : null
  }

  /** A question that another page has prepared is asked with the launch. */
  function withQuestion({ prompt, sendOpts }: AutoStartIntent): Launch {
    const question = preparedQuestion()
    if (question) chat.getState().consumeComposerPrefillIfCurrent(question)
    const askQuestion = question?.text.trim() ?? ''
    const { launchPrompt, launchSendOpts = {} } = mergeLaunchPrompt({ prompt, sendOpts, askQuestion })
    return { text: launchPrompt, options: launchSendOpts }
  }

  function keepPartner() {
    partnerId = chat.getState().consumeHepanPartner() ?? partnerId
  }
  function handOverPartner() {
    if (partnerId) chat.getState().requestHepanPartner(partnerId)
  }

  /** Before anything is sent: a reload while the answer is on its way would start, and cost, a second one. */
  function clearAddress() {
    const url = urlWithoutLaunchParams(ownAddress() ?? '')
    if (url) pageStack.rewriteAddress(url, key)
  }

  async function send(launch: Launch) {
    clearAddress()
    handOverPartner()
    const sent = sending.sendText(launch.text, launch.options)
    generation = context.bindingGeneration()
    isOpen = !(await sent)
    unsent = launch
  }

  /** Nobody can say whether it would end another ritual: the user decides. */
  async function offer() {
    if (isBusy || unsent || !isWanted()) return
    isBusy = true
    const intent = await readIntent()
    if (intent && isWanted()) {
      unsent = withQuestion(intent)
      clearAddress()
      handOverPartner()
      sending.offerText(unsent.text, unsent.options)
    }
    isBusy = false
  }

  return {
    /** Whether something is still to be started. */
    isPending: () => isOpen,

    async tryStart() {
      if (isBusy || !isReady()) return
      isBusy = true
      const intent = unsent ? null : await readIntent()
      if (isReady()) await send(unsent ?? withQuestion(intent as AutoStartIntent))
      isBusy = false
    },

    /**
     * While the server says nothing about open rituals, the words stand in the chat as on their way. A question
     * stands above the composer already.
     */
    async wait(isWaiting: boolean) {
      history.endOutgoing(bubble)
      history.refresh()
      if (!isWaiting || unsent || !isWanted() || preparedQuestion()) return
      const intent = await readIntent()
      const isStillWaiting = context.useChatPage.getState().ritualPosition === 'asked'
      if (intent && isStillWaiting && isWanted()) history.showOutgoing(bubble, { text: intent.prompt })
    },

    heardOfRitual(position: ChatPageState['ritualPosition']) {
      if (position === 'silent') void offer()
      // It begins once the older ritual is over.
      else if (position === 'known' && chat.getState().activeRitual && isWanted()) {
        keepPartner()
        notifier.toast(RITUAL_FIRST_TEXT, { duration: 4000 })
      }
    },

    /** Whoever isn't signed in does that first, and comes back to what was promised. */
    async open() {
      if (!isOpen) return
      keepPartner()
      await waitForHydration(login.persist)
      if (!login.getState().token && pageStack.top()?.key === key) requireLogin(ownAddress())
    },
  }
}

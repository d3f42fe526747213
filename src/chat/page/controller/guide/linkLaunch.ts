import { ASK_QUESTION_ID, mergeLaunchPrompt } from '@/chat/engine/launch/skillLaunch.ts'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { waitForHydration } from '@/state/waitForHydration.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { urlWithoutLaunchParams } from '../conversations/chatAddress.ts'
import type { ChatPageAddress } from '../conversations/conversationPlace.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { RITUAL_FIRST_TEXT } from '../ritual/createRitualPosition.ts'
import { isSameRitual } from '../ritual/isSameRitual.ts'
import { findRitualLaunch } from '../ritual/ritualLaunch.ts'
import { composerPrefill } from '../sending/composerViews.ts'
import type { ChatSending } from '../sending/createSending.ts'
import type { SendTextOptions } from '../sending/SendTextOptions.ts'
import { type AutoStartIntent, resolveAutoStartIntent } from './autoStartIntent.ts'
import { isMasterListening } from './isMasterListening.ts'

interface Launch {
  text: string
  /** It says no more than which ritual is wanted. */
  isPlain: boolean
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
  /** As its user came to the conversation. What they do by hand, another message or another conversation, raises it. */
  let arrival: { generation: number; isSameLogin: () => boolean } | null = null
  /** Couldn't be sent: its text is in the composer or in the bar above it. */
  let unsent: Launch | null = null
  /** Who was chosen for the match that it starts: while an older one goes on, nobody finds them. */
  let partnerId: string | null = null
  /** The ritual that the user has come upon, and whether it's clear by now what they want of it. */
  let met: { ritual: RitualSnapshot; isClear: boolean } | null = null

  /** Stands for its words while they wait: see `showOutgoing`. */
  const bubble = {}

  function noteArrival() {
    arrival = { generation: context.bindingGeneration(), isSameLogin: context.currentUser().isHere }
  }

  const ownAddress = () => pageStack.pages().find(page => page.key === key)?.fullPath

  /** The user has done nothing else since they came. */
  function isWanted(): boolean {
    if (!isOpen || !context.shownBinding()) return false
    const isElsewhere = arrival?.generation !== context.bindingGeneration()
    if (isElsewhere || (unsent && !isOffered(unsent))) {
      isOpen = false
      clearAddress()
    }
    return isOpen
  }

  /** What it begins costs credits: not while its user looks at another page. */
  const isReady = () => pageStack.top()?.key === key && isWanted() && isMasterListening(context, answers)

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
    const askQuestion = preparedQuestion()?.text.trim() ?? ''
    const { launchPrompt, launchSendOpts = {} } = mergeLaunchPrompt({ prompt, sendOpts, askQuestion })
    return { text: launchPrompt, isPlain: !askQuestion && !query.zeshiEvent, options: launchSendOpts }
  }
  function takeQuestion() {
    const question = preparedQuestion()
    if (question) chat.getState().consumeComposerPrefillIfCurrent(question)
  }
  function prepare(intent: AutoStartIntent): Launch {
    const launch = withQuestion(intent)
    takeQuestion()
    return launch
  }

  function keepPartner() {
    partnerId = chat.getState().consumeHepanPartner() ?? partnerId
  }
  function handOverPartner() {
    if (partnerId) chat.getState().requestHepanPartner(partnerId)
  }

  /**
   * Before anything is sent: a reload while the answer is on its way would start, and cost, a second one. Nor may it
   * start what the user has given up for something else.
   */
  function clearAddress() {
    const url = urlWithoutLaunchParams(ownAddress() ?? '')
    if (url) pageStack.rewriteAddress(url, key)
  }

  async function send(launch: Launch) {
    clearAddress()
    handOverPartner()
    const sent = sending.sendText(launch.text, launch.options)
    noteArrival()
    isOpen = !(await sent)
    unsent = launch
  }

  /** The user is back at the ritual that they came for before, and has asked nothing new. */
  function isReturn(ritual: RitualSnapshot): boolean {
    const intent = resolveAutoStartIntent(query)
    if (!intent || !isSameRitual(ritual, intent.sendOpts, partnerId)) return false
    const { isPlain, text } = unsent ?? withQuestion(intent)
    return isPlain || chat.getState().chat.messages.findLast(({ role }) => role === 'user')?.text === text
  }

  /** What was begun before goes on, and nothing else begins. */
  function goOn() {
    isOpen = false
    clearAddress()
    takeQuestion()
    handOverPartner()
    const { composing, setComposing } = chat.getState()
    if (unsent && composing === unsent.text) setComposing('')
  }

  return {
    /** Whether something is still to be started. */
    isPending: () => isOpen,

    async tryStart() {
      if (isBusy || !isReady()) return
      isBusy = true
      const intent = unsent ? null : await readIntent()
      if (isReady()) await send(unsent ?? prepare(intent as AutoStartIntent))
      isBusy = false
    },

    /** Nobody can say whether it would end another ritual: the user decides. */
    async offer() {
      // One that was asked for before may begin any moment: then the user has come back for it.
      const isExpected = chat.getState().activeRitual || findRitualLaunch(context)
      if (isBusy || unsent || isExpected || !isWanted()) return
      isBusy = true
      const intent = await readIntent()
      if (intent && isWanted()) {
        unsent = prepare(intent)
        clearAddress()
        handOverPartner()
        sending.offerText(unsent.text, unsent.options)
      }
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

    /** A ritual goes on. Once the history is here, it tells whether the user has come back for that. */
    meetRitual(before: RitualSnapshot | null = null) {
      const { activeRitual, userAbortedRunIds } = chat.getState()
      const { history, ritualPosition } = context.useChatPage.getState()
      if (!isWanted()) return
      if (activeRitual) keepPartner()
      // What the page remembers may be over by now, unless the server tells of it, or the user goes through to its end.
      const isTold = activeRitual !== null && ritualPosition === 'known'
      const isOver =
        before?.status === 'active' &&
        (activeRitual ? activeRitual.status !== 'active' : userAbortedRunIds.has(before.runId))
      const ritual = isTold ? activeRitual : isOver ? before : null
      if (ritual && ritual.runId !== met?.ritual.runId) met = { ritual, isClear: false }
      if (!met || met.isClear || history !== 'ready') return
      met.isClear = true
      if (isReturn(met.ritual)) goOn()
      // What was asked for begins once the older ritual is over.
      else if (activeRitual) notifier.toast(RITUAL_FIRST_TEXT, { duration: 4000 })
    },

    /** The page shows a conversation. Whoever had to sign in again meanwhile has done nothing else. */
    arrive() {
      if (context.shownBinding() && !arrival?.isSameLogin()) noteArrival()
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

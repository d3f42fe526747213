import type { GuideMessage } from '@/api/conversationEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { LAUNCH_PROMPTS } from '@/chat/engine/launch/skillLaunch.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import type { LaunchSkill } from '../actions/skillLaunching.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { isRitualOnItsWay } from '../ritual/ritualLaunch.ts'
import { composerPrefill, composerQuote } from '../sending/composerViews.ts'
import { cemingGuideOutcome } from './cemingGuideOutcome.ts'
import type { GuideFlow } from './guideFlow.ts'
import { isMasterListening } from './isMasterListening.ts'
import { createLinkLaunch, type LinkLaunchNeeds } from './linkLaunch.ts'

export type ChatGuide = ReturnType<typeof createGuide>

/** Between an answer and the ritual that it leads to. */
const SETTLE_MS = 1500

/** What the page begins by itself: what a link promises, then the guided first chat of a new user. */
export function createGuide(
  context: ChatControllerContext,
  { launchSkill, ...needs }: LinkLaunchNeeds & { launchSkill: LaunchSkill },
) {
  const { chat, clock, masterContact, profile, quietApi, shownBinding } = context
  const { answers } = needs
  const linkLaunch = createLinkLaunch(context, needs)
  let flow: GuideFlow | null = null
  let cancelBegin = () => {}
  /** How the newest reading of the user's name ended that the guide didn't lead to. */
  let reading: 'none' | 'left' | 'done' = 'none'

  /** Its choices take the text field's place: whoever has something to say already begins without it. */
  const isGuideTime = () =>
    !flow && !linkLaunch.isPending() && !isSayingSomething() && isMasterListening(context, answers)

  function isSayingSomething(): boolean {
    const state = chat.getState()
    const conversationId = context.liveConversationId()
    const brought = composerPrefill(state, conversationId) ?? composerQuote(state, conversationId)
    const isSpeaking = context.useChatPage.getState().talk !== 'idle'
    return state.composing.trim() !== '' || brought !== null || isSpeaking || context.isSending()
  }

  async function begin() {
    await linkLaunch.tryStart()
    // Without a connection the greeting waits for the next occasion.
    await greet().catch(() => {})
    // Nobody tells that a ritual which was on its way doesn't come.
    if (shownBinding() && linkLaunch.isPending() && isRitualOnItsWay(context)) beginSoon()
  }

  function beginSoon() {
    cancelBegin()
    cancelBegin = clock.after(SETTLE_MS, () => void begin())
  }

  /** Until it's clear that no guide comes, nothing else is suggested. */
  async function lookAhead() {
    const binding = shownBinding()
    if (!binding || (await isGuideWanted(binding))) return
    if (isShown(binding)) context.patchPage({ isGuideAhead: false })
  }

  const isShown = ({ conversationId }: ChatBinding) => shownBinding()?.conversationId === conversationId

  async function greet() {
    const binding = shownBinding()
    if (!binding || !isGuideTime() || !(await isGuideWanted(binding))) return
    const { createGuideFlow } = await import('./guideFlow.ts')
    if (!isShown(binding) || !isGuideTime()) return
    context.patchPage({ isGuideAhead: false })
    // Its gift is spent, and so is the greeting.
    if (reading === 'done' || isNameRead(chat.getState())) return finish(binding, [])
    const author = context.currentUser()
    flow = createGuideFlow(context, {
      launchName,
      isAnswering: () => answers.isAnswering() || isRunActive(chat.getState().chat),
      finish: transcript => {
        if (author.isHere()) void finish(binding, transcript)
      },
    })
    flow.start()
  }

  /** It takes place once, where the user first meets the master. */
  async function isGuideWanted({ conversationId }: ChatBinding): Promise<boolean> {
    const { onboardingGuideCompletedAt } = await profile.load()
    if (onboardingGuideCompletedAt !== null) return false
    return (await masterContact.defaultBinding()).conversationId === conversationId
  }

  async function launchName(): Promise<boolean> {
    const isAsked = await launchSkill({ mode: 'ceming' })
    const { composing, setComposing } = chat.getState()
    // The guide offers it again: nobody shall find these words in the composer later.
    if (!isAsked && composing === LAUNCH_PROMPTS.ceming) setComposing('')
    return isAsked
  }

  async function finish(binding: ChatBinding, transcript: readonly GuideMessage[]) {
    const { workspaceId, conversationId, agentInstanceId } = binding
    if (transcript.length > 0) {
      await quietApi
        .persistOnboardingGuideMessages(workspaceId, conversationId, agentInstanceId, [...transcript])
        .catch(() => {})
    }
    // Should this fail, the next visit finds the lines and tries again.
    await profile.completeGuide().catch(() => {})
  }

  return {
    pick: (chip: string) => flow?.pick(chip),
    /** The user leaves the reading of their name. True when the guide has something to say about it. */
    skillAborted() {
      reading = 'left'
      return flow?.skillAborted() ?? false
    },

    open(): () => void {
      void linkLaunch.open()
      const stopListening = [
        context.useChatPage.subscribe(
          ({ history, ritualPosition }) => history === 'ready' && ritualPosition === 'known',
          () => linkLaunch.meetRitual(),
        ),
        context.useChatPage.subscribe(
          ({ knowsRunState }) => knowsRunState,
          () => void lookAhead().catch(() => {}),
        ),
        context.useChatPage.subscribe(
          ({ history, knowsRunState, ritualPosition }) =>
            history === 'ready' && knowsRunState && ritualPosition === 'known',
          () => void begin(),
        ),
        context.useChatPage.subscribe(
          ({ history, ritualPosition }) => history === 'ready' && ritualPosition === 'asked',
          isWaiting => void linkLaunch.wait(isWaiting),
        ),
        context.useChatPage.subscribe(
          ({ ritualPosition }) => ritualPosition === 'silent',
          isSilent => isSilent && void linkLaunch.offer(),
        ),
      ]
      return () => {
        for (const stop of stopListening) stop()
      }
    },
    /** The page shows another conversation, perhaps another person's: what was read in the old one doesn't count. */
    arrive() {
      reading = 'none'
      linkLaunch.arrive()
    },
    chatChanged(state: ChatStoreState, before: ChatStoreState) {
      flow?.chatChanged(state)
      if (state.activeRitual !== before.activeRitual) linkLaunch.meetRitual(before.activeRitual)
      if (isReadingName(state) && !isReadingName(before)) reading = 'none'
      if (isReadingName(before) && !state.activeRitual && reading === 'none') reading = 'done'
      if (!isTaken(before) || isTaken(state)) return
      beginSoon()
    },
    leave() {
      cancelBegin()
      flow?.leave()
      flow = null
      context.patchPage({ isGuideAhead: true })
    },
  }
}

const isReadingName = ({ activeRitual }: ChatStoreState) => activeRitual?.skillId === 'skill.ceming'

/** A report about a name is in this conversation, or on its way. */
const isNameRead = ({ chat: { messages }, messageCards }: ChatStoreState) =>
  cemingGuideOutcome(messages, { anchorId: null }) !== null ||
  Object.values(messageCards).some(cards => cards.some(({ kind }) => kind === 'ceming'))

/** By an answer or a ritual. */
const isTaken = ({ chat, activeRitual }: ChatStoreState) => isRunActive(chat) || activeRitual !== null

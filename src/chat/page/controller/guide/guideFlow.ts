import type { GuideMessage } from '@/api/conversationEndpoints.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { GUIDE_GREETING_LINES } from '@/shared/chat/guideLines.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { cemingGuideOutcome, type GuideAnchor } from './cemingGuideOutcome.ts'
import { pickGuideChips } from './guideMoodPrompts.ts'
import {
  type GuidePlan,
  type GuideStep,
  guideAbortPlan,
  guideCloseAfterSkillPlan,
  guideIntroPlan,
  nextGuideStep,
} from './guidePlan.ts'
import { createGuideScript } from './guideScript.ts'

/** How often it is looked at whether the ritual still comes. */
const RITUAL_WAIT_MS = 3000

interface GuideFlowNeeds {
  /** Asks for the reading of the user's name; false when that couldn't be sent. */
  launchName: () => Promise<boolean>
  /** The master still works on an answer. */
  isAnswering: () => boolean
  /** Called once, with all that was said. */
  finish: (transcript: readonly GuideMessage[]) => void
}

/** What the guide waits for. */
type Phase =
  | { kind: 'talking'; step: GuideStep | null }
  /** The reading of the name has been asked for, and then begins. */
  | { kind: 'reading'; hasBegun: boolean }
  /** The user has the composer back. The report is still being written, or the last line. */
  | { kind: 'report' }
  | { kind: 'closing' }
  | { kind: 'over' }

export type GuideFlow = ReturnType<typeof createGuideFlow>

/** The guided first chat, from its greeting until the user goes on by themself. */
export function createGuideFlow(
  context: ChatControllerContext,
  { launchName, isAnswering, finish }: GuideFlowNeeds,
) {
  const { chat, clock, patchPage } = context
  const script = createGuideScript(context)
  let phase: Phase = { kind: 'talking', step: null }
  let anchor: GuideAnchor | null = null
  let stopWaiting = () => {}

  const typing = () => patchPage({ guide: { chips: null } })
  const handOver = () => patchPage({ guide: null })

  function end() {
    phase = { kind: 'over' }
    script.stop()
    stopWaiting()
    handOver()
    finish(script.transcript)
  }

  function play({ echoUser, say, nextStep, thenChips, action }: GuidePlan, from: GuideStep) {
    if (echoUser) script.echo(echoUser)
    if (action === 'closeAfterChat') {
      phase = { kind: 'closing' }
      handOver()
    } else {
      phase = { kind: 'talking', step: null }
      typing()
    }
    if (say.length === 0) return void readName(from)
    script.say(say, () => {
      if (action === 'launchCeming') void readName(from)
      else if (action === 'closeAfterChat') {
        chat.getState().setSuggestions(script.lastLineId(), pickGuideChips())
        end()
      } else offer(nextStep, thenChips)
    })
  }

  function offer(step: GuideStep | null, chips: readonly string[] | null) {
    phase = { kind: 'talking', step }
    patchPage({ guide: { chips } })
  }

  async function readName(from: GuideStep) {
    const reading = { kind: 'reading', hasBegun: false } as const satisfies Phase
    phase = reading
    typing()
    anchor = { anchorId: chat.getState().chat.messages.at(-1)?.id ?? null }
    const isAsked = await launchName()
    if (isAsked) awaitRitual()
    // The user has been told, and can choose again.
    else if (phase === reading) offer(from, CHOICES[from])
  }

  /** An answer without a ritual, or none at all: nobody waits for what doesn't come. */
  function awaitRitual() {
    stopWaiting = clock.after(RITUAL_WAIT_MS, () => {
      if (phase.kind !== 'reading' || phase.hasBegun) return
      if (isAnswering()) awaitRitual()
      else awaitReport()
    })
  }

  /** The user has the composer back while the report is written. */
  function awaitReport() {
    phase = { kind: 'report' }
    handOver()
  }

  function followReading({ activeRitual }: ChatStoreState) {
    if (phase.kind !== 'reading') return
    if (activeRitual?.skillId === 'skill.ceming') phase = { kind: 'reading', hasBegun: true }
    else if (phase.hasBegun) awaitReport()
  }

  function followReport({ chat: { messages } }: ChatStoreState) {
    if (phase.kind !== 'report') return
    const outcome = cemingGuideOutcome(messages, anchor)
    if (!outcome) return
    phase = { kind: 'closing' }
    if (outcome === 'ready') script.sayAtOnce(guideCloseAfterSkillPlan().say)
    end()
  }

  return {
    start() {
      const isTold = chat.getState().chat.messages.some(({ text }) => text === GUIDE_GREETING_LINES[0])
      // The server has the lines, but not that they were all.
      if (isTold) end()
      else play(guideIntroPlan(), 'intro')
    },

    pick(chip: string) {
      if (phase.kind !== 'talking' || !phase.step) return
      const plan = nextGuideStep(phase.step, chip)
      if (plan.action !== 'none' || plan.say.length > 0) play(plan, phase.step)
    },

    /** The user leaves the reading of their name. False when it isn't the guide's. */
    skillAborted(): boolean {
      if (phase.kind !== 'reading') return false
      play(guideAbortPlan(), 'abort')
      return true
    },

    chatChanged(state: ChatStoreState) {
      followReading(state)
      followReport(state)
    },

    /** The user leaves the conversation. In the middle of the talk it counts as not begun. */
    leave() {
      const hasRead = phase.kind === 'report' || (phase.kind === 'reading' && phase.hasBegun)
      if (hasRead || phase.kind === 'closing') return end()
      phase = { kind: 'over' }
      script.stop()
      stopWaiting()
      handOver()
    },
  }
}

const CHOICES: Readonly<Record<GuideStep, readonly string[] | null>> = {
  intro: null,
  gift: nextGuideStep('intro', '继续').thenChips,
  abort: guideAbortPlan().thenChips,
}

import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import { isChatBusy } from '@/chat/engine/runs/isChatBusy.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatPlace } from '../ChatPageState.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { RITUAL_FIRST_TEXT, type RitualPosition } from './createRitualPosition.ts'
import { findRitualLaunch, isRitualOnItsWay } from './ritualLaunch.ts'

const MASTER_BUSY_TEXT = '老师还在回应,请稍等'

interface RitualGateNeeds {
  composerPanel: ComposerPanel
  history: ChatHistory
  ritual: RitualPosition
}

export type RitualGate = ReturnType<typeof createRitualGate>

interface Ritual {
  mode: LaunchMode
  /** The words that ask for it. */
  text: string
  /** Asks for it at once: until it returns, nothing else can begin. */
  send: () => Promise<boolean>
  /** The server doesn't say what goes on. `mayHaveBegun`: this one, or another that was asked for. */
  leaveOpen: (mayHaveBegun: boolean) => Promise<boolean> | boolean
}

/**
 * Lets one ritual begin at a time: a new one would end the one before, and cost credits. True once the server has the
 * words. Where none may begin now, the user hears why.
 */
export function createRitualGate(
  context: ChatControllerContext,
  { composerPanel, history, ritual }: RitualGateNeeds,
) {
  const { chat, notifier, raiseBindingGeneration, useChatPage } = context
  /** A tap that waits until its ritual may begin. */
  let tapped: { place: ChatPlace; text: string } | null = null

  function isMasterBusy(): boolean {
    const { streamingId, activeRunId } = chat.getState().chat
    const jobs = jobsOfRun(chat.getState().pendingAsyncJobs, activeRunId ?? '')
    return (
      isChatBusy({ streamingId, activeRunId, activeRunHasPendingAsyncJob: jobs.length > 0 }) ||
      isRitualOnItsWay(context)
    )
  }

  /** The user may have left one in the middle, or begun it elsewhere. */
  async function waitForPosition(text: string) {
    // The line may be there again since the server was silent.
    if (useChatPage.getState().ritualPosition === 'silent') ritual.look()
    if (useChatPage.getState().ritualPosition !== 'asked') return
    const launch = {}
    history.showOutgoing(launch, { text })
    await ritual.settled()
    history.endOutgoing(launch)
    history.refresh()
  }

  async function begin({ mode, text, send, leaveOpen }: Ritual, place: ChatPlace): Promise<boolean> {
    const earlier = findRitualLaunch(context)
    if (earlier) ritual.look()
    if (isMasterBusy()) {
      notifier.toast(MASTER_BUSY_TEXT)
      return false
    }
    composerPanel.dispatch({ type: 'close-panel' })
    // What the page would begin by itself gives way to what the user wants now.
    raiseBindingGeneration()
    await waitForPosition(text)
    // Whoever has left meanwhile, and be it for another chat page, no longer expects it.
    if (useChatPage.getState().place !== place) return false
    const { activeRitual } = chat.getState()
    if (activeRitual || isMasterBusy()) {
      // The one that they have tapped before needs no explanation.
      if (earlier?.details?.ritualLaunchMode !== mode)
        notifier.toast(activeRitual ? RITUAL_FIRST_TEXT : MASTER_BUSY_TEXT)
      return false
    }
    if (useChatPage.getState().ritualPosition === 'silent')
      return leaveOpen(findRitualLaunch(context) !== undefined)
    tapped = null
    return send()
  }

  return async (ritual: Ritual): Promise<boolean> => {
    const { place } = useChatPage.getState()
    const { text } = ritual
    if (tapped?.place === place) {
      if (tapped.text !== text) notifier.toast(MASTER_BUSY_TEXT)
      return false
    }
    const own = { place, text }
    tapped = own
    return begin(ritual, place).finally(() => {
      if (tapped === own) tapped = null
    })
  }
}

import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import { isChatBusy } from '@/chat/engine/runs/isChatBusy.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { RITUAL_FIRST_TEXT, type RitualPosition } from './createRitualPosition.ts'
import { findRitualLaunch, isLaunchOnItsWay } from './ritualLaunch.ts'

const MASTER_BUSY_TEXT = '老师还在回应,请稍等'

interface RitualGateNeeds {
  composerPanel: ComposerPanel
  history: ChatHistory
  ritual: RitualPosition
}

export type RitualGate = ReturnType<typeof createRitualGate>

/**
 * Lets one ritual begin at a time: a new one would end the one before, and cost credits. False where none may begin
 * now, and the user knows why. If the server doesn't say for too long, `ritualPosition` is "silent".
 */
export function createRitualGate(
  context: ChatControllerContext,
  { composerPanel, history, ritual }: RitualGateNeeds,
) {
  const { chat, clock, liveConversationId, notifier, useChatPage } = context

  function isMasterBusy(): boolean {
    const { streamingId, activeRunId } = chat.getState().chat
    const jobs = jobsOfRun(chat.getState().pendingAsyncJobs, activeRunId ?? '')
    return isChatBusy({ streamingId, activeRunId, activeRunHasPendingAsyncJob: jobs.length > 0 })
  }

  /** The user may have left one in the middle, or begun it elsewhere. */
  async function waitForPosition(text: string) {
    // The line may be there again since the server was silent.
    if (useChatPage.getState().ritualPosition === 'silent') ritual.look()
    if (useChatPage.getState().ritualPosition !== 'asked') return
    const launch = {}
    if (chat.getState().composing !== text) history.showOutgoing(launch, { text })
    await ritual.settled()
    history.endOutgoing(launch)
    history.refresh()
  }

  return async (mode: LaunchMode, text: string): Promise<boolean> => {
    const earlier = findRitualLaunch(context)
    if (earlier) ritual.look()
    if (isMasterBusy() || (earlier && isLaunchOnItsWay(earlier, clock.now()))) {
      notifier.toast(MASTER_BUSY_TEXT)
      return false
    }
    composerPanel.dispatch({ type: 'close-panel' })
    const conversationId = liveConversationId()
    await waitForPosition(text)
    if (liveConversationId() !== conversationId) return false
    const { activeRitual } = chat.getState()
    if (!activeRitual && !isMasterBusy()) return true
    // The one that they have tapped before needs no explanation.
    if (earlier?.details?.ritualLaunchMode !== mode)
      notifier.toast(activeRitual ? RITUAL_FIRST_TEXT : MASTER_BUSY_TEXT)
    return false
  }
}

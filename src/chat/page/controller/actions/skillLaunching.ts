import { buildSkillLaunchMessage, type LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import { isChatBusy } from '@/chat/engine/runs/isChatBusy.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { RITUAL_FIRST_TEXT, type RitualPosition } from '../ritual/createRitualPosition.ts'
import { findRitualLaunch, isLaunchOnItsWay } from '../ritual/ritualLaunch.ts'
import type { ChatSending } from '../sending/createSending.ts'

const MASTER_BUSY_TEXT = '老师还在回应,请稍等'

interface SkillLaunch {
  mode: LaunchMode
  subjectId?: string
  /** This person was put on record for the launch. */
  isNew?: boolean
}

interface SkillLaunchNeeds {
  composerPanel: ComposerPanel
  history: ChatHistory
  ritual: RitualPosition
  sending: ChatSending
}

export type LaunchSkill = ReturnType<typeof createLaunchSkill>

/** Asks the master for a ritual, in the user's words. True once the server has them. */
export function createLaunchSkill(
  context: ChatControllerContext,
  { composerPanel, history, ritual, sending }: SkillLaunchNeeds,
) {
  const { chat, clock, liveConversationId, notifier, useChatPage } = context
  let isPreparing = false

  function isMasterBusy(): boolean {
    const { streamingId, activeRunId } = chat.getState().chat
    const jobs = jobsOfRun(chat.getState().pendingAsyncJobs, activeRunId ?? '')
    return isChatBusy({ streamingId, activeRunId, activeRunHasPendingAsyncJob: jobs.length > 0 })
  }

  /** A new ritual would end the one that the user has left in the middle. */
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

  /** False where nothing may begin now, and the user knows why. */
  async function prepare(mode: LaunchMode, text: string): Promise<boolean> {
    const isConnected = useChatPage.getState().place.kind !== 'failed' || (await sending.reconnect())
    if (!isConnected || !sending.canSend()) return false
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

  return async (launch: SkillLaunch): Promise<boolean> => {
    if (isPreparing) return false
    isPreparing = true
    const { text, ...subject } = buildSkillLaunchMessage(launch)
    const options = { ...subject, ritualLaunchMode: launch.mode }
    const isReady = await prepare(launch.mode, text).finally(() => {
      isPreparing = false
    })
    if (!isReady) return false
    // Who was chosen for a match that never began isn't meant here.
    if (launch.mode === 'hepan') chat.getState().consumeHepanPartner()
    if (useChatPage.getState().ritualPosition === 'silent') {
      sending.offerText(text, options)
      return false
    }
    return sending.sendText(text, options)
  }
}

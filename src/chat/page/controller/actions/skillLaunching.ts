import { buildSkillLaunchMessage, type LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import { isChatBusy } from '@/chat/engine/runs/isChatBusy.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { RITUAL_FIRST_TEXT, type RitualPosition } from '../ritual/createRitualPosition.ts'
import type { ChatSending } from '../sending/createSending.ts'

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
  { chat, liveConversationId, notifier, useChatPage }: ChatControllerContext,
  { composerPanel, history, ritual, sending }: SkillLaunchNeeds,
) {
  let isWaiting = false

  /** A new ritual would end the one that the user has left in the middle. */
  async function waitForPosition(text: string) {
    if (useChatPage.getState().ritualPosition !== 'asked') return
    isWaiting = true
    const launch = {}
    history.showOutgoing(launch, { text })
    await ritual.settled()
    history.endOutgoing(launch)
    history.refresh()
    isWaiting = false
  }

  return async (launch: SkillLaunch): Promise<boolean> => {
    if (isWaiting || !sending.canSend()) return false
    const { streamingId, activeRunId } = chat.getState().chat
    const jobs = jobsOfRun(chat.getState().pendingAsyncJobs, activeRunId ?? '')
    if (isChatBusy({ streamingId, activeRunId, activeRunHasPendingAsyncJob: jobs.length > 0 })) {
      notifier.toast('老师还在回应,请稍等')
      return false
    }
    composerPanel.dispatch({ type: 'close-panel' })
    const { text, ...subject } = buildSkillLaunchMessage(launch)
    const options = { ...subject, ritualLaunchMode: launch.mode }
    const conversationId = liveConversationId()
    await waitForPosition(text)
    if (liveConversationId() !== conversationId) return false
    if (chat.getState().activeRitual) {
      notifier.toast(RITUAL_FIRST_TEXT)
      return false
    }
    // Who was chosen for a match that never began isn't meant here.
    if (launch.mode === 'hepan') chat.getState().consumeHepanPartner()
    if (useChatPage.getState().ritualPosition === 'silent') {
      sending.offerText(text, options)
      return false
    }
    return sending.sendText(text, options)
  }
}

import { buildSkillLaunchMessage, type LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import { isChatBusy } from '@/chat/engine/runs/isChatBusy.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatSending } from '../sending/createSending.ts'

interface SkillLaunch {
  mode: LaunchMode
  subjectId?: string
  /** This person was put on record for the launch. */
  isNew?: boolean
}

export type LaunchSkill = ReturnType<typeof createLaunchSkill>

/** Asks the master for a ritual, in the user's words. True once the server has them. */
export const createLaunchSkill =
  (
    { chat, notifier }: ChatControllerContext,
    { composerPanel, sending }: { composerPanel: ComposerPanel; sending: ChatSending },
  ) =>
  async (launch: SkillLaunch): Promise<boolean> => {
    if (!sending.canSend()) return false
    const { streamingId, activeRunId } = chat.getState().chat
    const jobs = jobsOfRun(chat.getState().pendingAsyncJobs, activeRunId ?? '')
    if (isChatBusy({ streamingId, activeRunId, activeRunHasPendingAsyncJob: jobs.length > 0 })) {
      notifier.toast('老师还在回应,请稍等')
      return false
    }
    composerPanel.dispatch({ type: 'close-panel' })
    const { text, ...subject } = buildSkillLaunchMessage(launch)
    return sending.sendText(text, { ...subject, ritualLaunchMode: launch.mode })
  }

import { buildSkillLaunchMessage, type LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { RitualGate } from '../ritual/createRitualGate.ts'
import type { ChatSending } from '../sending/createSending.ts'

interface SkillLaunch {
  mode: LaunchMode
  subjectId?: string
  /** This person was put on record for the launch. */
  isNew?: boolean
}

interface SkillLaunchNeeds {
  mayBeginRitual: RitualGate
  sending: ChatSending
}

export type LaunchSkill = ReturnType<typeof createLaunchSkill>

/** Asks the master for a ritual, in the user's words. True once the server has them. */
export function createLaunchSkill(
  { chat, useChatPage }: ChatControllerContext,
  { mayBeginRitual, sending }: SkillLaunchNeeds,
) {
  let isPreparing = false

  async function isReady(mode: LaunchMode, text: string): Promise<boolean> {
    const isConnected = useChatPage.getState().place.kind !== 'failed' || (await sending.reconnect())
    return isConnected && sending.canSend() && mayBeginRitual(mode, text)
  }

  return async (launch: SkillLaunch): Promise<boolean> => {
    if (isPreparing) return false
    const { text, ...subject } = buildSkillLaunchMessage(launch)
    const options = { ...subject, ritualLaunchMode: launch.mode }
    isPreparing = true
    const mayBegin = await isReady(launch.mode, text).finally(() => {
      isPreparing = false
    })
    if (!mayBegin) return false
    // Who was chosen for a match that never began isn't meant here.
    if (launch.mode === 'hepan') chat.getState().consumeHepanPartner()
    if (useChatPage.getState().ritualPosition === 'silent') {
      sending.offerText(text, options)
      return false
    }
    return sending.sendText(text, options)
  }
}

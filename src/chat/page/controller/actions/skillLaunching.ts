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
  beginRitual: RitualGate
  sending: ChatSending
}

export type LaunchSkill = ReturnType<typeof createLaunchSkill>

/** Asks the master for a ritual, in the user's words. True once the server has them. */
export function createLaunchSkill(
  { chat, useChatPage }: ChatControllerContext,
  { beginRitual, sending }: SkillLaunchNeeds,
) {
  return async ({ mode, ...subject }: SkillLaunch): Promise<boolean> => {
    const isConnected = useChatPage.getState().place.kind !== 'failed' || (await sending.reconnect())
    if (!isConnected || !sending.canSend()) return false
    const { text, ...details } = buildSkillLaunchMessage({ mode, ...subject })
    const options = { ...details, ritualLaunchMode: mode }
    return beginRitual({
      mode,
      text,
      send() {
        // Who was chosen for a match that never began isn't meant here.
        if (mode === 'hepan') chat.getState().consumeHepanPartner()
        return sending.sendText(text, options)
      },
      leaveOpen() {
        sending.offerText(text, options)
        return false
      },
    })
  }
}

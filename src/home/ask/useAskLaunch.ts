import { ASK_QUESTION_ID } from '@/chat/engine/launch/skillLaunch.ts'
import { sleep } from '@/shared/clock.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { useChatHandOff } from '../useChatHandOff.ts'
import type { AskLaunch } from './askState.ts'

const SEND_OFF_MS = 700

/** Sends the question off to the chat, where the master begins its ritual. */
export function useAskLaunch() {
  const handOff = useChatHandOff()
  const { isRunning, run } = useOneAtATime()

  const launch = ({ intent, subjectId, partnerId, question }: AskLaunch) =>
    run(async () => {
      await sleep(SEND_OFF_MS)
      await handOff(
        chat => {
          // What an earlier start left there, because it failed, must not go along with this one.
          chat.consumeHepanPartner()
          const { pendingComposerPrefill: left } = chat
          if (left?.artifactId === ASK_QUESTION_ID) chat.consumeComposerPrefillIfCurrent(left)

          if (partnerId) chat.requestHepanPartner(partnerId)
          if (question) chat.requestComposerPrefill(question, ASK_QUESTION_ID)
        },
        { intent, ...(subjectId && { subjectId }), prevTab: 'ask' },
      )
    })
  return { isSending: isRunning, launch }
}

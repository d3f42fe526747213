/*
 * Shows the chat store's intervention and error in one bottom sheet, which is visible while at
 * least one of them has something to say. Nothing opens it by a call: it follows the store, and
 * closing it means clearing both notices there. An intervention may offer a recovery chip, which
 * clears the notices and sends a ready text through the controller.
 */
import { SERVICE_ERROR_TEXT } from '@/api/failures/describeRequestError.ts'
import { plainWords } from '@/api/failures/failureWords.ts'
import {
  interventionRecoveryAction,
  type PresentedIntervention,
  presentIntervention,
} from '@/chat/engine/messages/presentIntervention.ts'
import { quotaUpsellFromPrecheck } from '@/chat/engine/messages/quotaUpsell.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { SafetyNotice } from '../messages/SafetyNotice.tsx'
import { SuggestionChips } from '../messages/SuggestionChips.tsx'

/** Tells what has become of an answer: the safety layer took it over, or it failed. */
export function StatusSheet({ controller }: { controller: ChatController }) {
  const intervention = useChatStore(({ chat }) => chat.intervention)
  const chatError = useChatStore(({ chat }) => chat.error)
  const isBanned = useSessionStore(({ bannedNotice }) => bannedNotice !== null)
  // The composer says why a banned account gets no answer, and a card where there are no credits.
  const isAboutCredits = useChatStore(
    ({ chat }) => quotaUpsellFromPrecheck(chat.errorCode, chat.errorVars) !== null,
  )
  // Undefined keeps the error out of the sheet, though it stays in the store. An intervention is
  // shown even when the error is held back here.
  const error =
    isBanned || isAboutCredits || chatError === undefined
      ? undefined
      : plainWords(chatError, SERVICE_ERROR_TEXT)

  return (
    <BottomSheet visible={Boolean(intervention || error)} onClose={clearChatNotices}>
      <div
        className="flex flex-col gap-16 px-24 pt-28 pb-[calc(28px+env(safe-area-inset-bottom,0px))]"
        {...testIdProps('chat.status-sheet')}
      >
        {intervention && (
          <InterventionNotice notice={presentIntervention(intervention)} controller={controller} />
        )}
        {error && (
          <p
            className="text-center font-chat text-15 text-danger leading-[1.7]"
            {...testIdProps('chat.status-sheet.error')}
          >
            {error}
          </p>
        )}
      </div>
    </BottomSheet>
  )
}

/**
 * Reads the store when called, not when rendered, and writes only what is set. An error that the
 * sheet held back is cleared too, if the user closes an intervention shown at the same time.
 */
function clearChatNotices() {
  const { chat, setIntervention, clearError } = useChatStore.getState()
  if (chat.intervention) setIntervention(null)
  if (chat.error !== undefined) clearError()
}

interface InterventionNoticeProps {
  notice: PresentedIntervention
  controller: ChatController
}

function InterventionNotice({ notice, controller }: InterventionNoticeProps) {
  // Without a recovery action the notice is drawn with no chip.
  const recovery = interventionRecoveryAction(notice)
  const tid = 'chat.status-sheet.intervention'
  return (
    <div className="flex flex-col gap-14" data-intervention-variant={notice.variant} {...testIdProps(tid)}>
      <SafetyNotice notice={notice} tid={tid}>
        {recovery && (
          <SuggestionChips
            options={[recovery.ctaText]}
            indentLeft={0}
            tid={`${tid}.cta`}
            onPick={() => {
              // Clearing comes first, so the sheet goes away before the text is sent; done
              // afterwards, it could wipe an error that the new send had just reported.
              clearChatNotices()
              void controller.sending.sendText(recovery.sendText)
            }}
          />
        )}
      </SafetyNotice>
    </div>
  )
}

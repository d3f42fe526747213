import { SERVICE_ERROR_TEXT } from '@/api/describeRequestError.ts'
import { plainWords } from '@/api/failureWords.ts'
import type { SafetyReferral } from '@/chat/engine/messages/Intervention.ts'
import {
  interventionRecoveryAction,
  type PresentedIntervention,
  presentIntervention,
} from '@/chat/engine/messages/presentIntervention.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { BottomSheet } from '@/ui/BottomSheet.tsx'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { SuggestionChips } from '../messages/SuggestionChips.tsx'

/** Tells what has become of an answer: the safety layer took it over, or it failed. */
export function StatusSheet({ controller }: { controller: ChatController }) {
  const intervention = useChatStore(({ chat }) => chat.intervention)
  const chatError = useChatStore(({ chat }) => chat.error)
  const isBanned = useSessionStore(({ bannedNotice }) => bannedNotice !== null)
  // The composer says why a banned account gets no answer.
  const error = isBanned || chatError === undefined ? undefined : plainWords(chatError, SERVICE_ERROR_TEXT)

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
  const { variant, emphasis, message, referrals } = notice
  const recovery = interventionRecoveryAction(notice)
  return (
    <div
      className="flex flex-col gap-14"
      data-intervention-variant={variant}
      {...testIdProps('chat.status-sheet.intervention')}
    >
      <h2
        className={classNames(
          'font-chat text-17',
          emphasis === 'high' ? 'font-medium text-cinnabar' : 'text-ink',
        )}
      >
        安全提醒
      </h2>
      <p className="whitespace-pre-line font-chat text-15 text-ink-soft leading-[1.7]">{message}</p>
      {recovery && (
        <SuggestionChips
          options={[recovery.ctaText]}
          indentLeft={0}
          tid="chat.status-sheet.intervention.cta"
          onPick={() => {
            clearChatNotices()
            void controller.sending.sendText(recovery.sendText)
          }}
        />
      )}
      {referrals.length > 0 && (
        <div className="flex flex-col gap-10" {...testIdProps('chat.status-sheet.intervention.referrals')}>
          {referrals.map(referral => (
            <Referral key={`${referral.type}:${referral.contact}`} referral={referral} />
          ))}
        </div>
      )}
    </div>
  )
}

/** Help beyond the chat; the number of a hotline can be called with a tap. */
function Referral({ referral: { type, label, contact } }: { referral: SafetyReferral }) {
  const look =
    'flex min-h-touch-target items-center justify-between gap-12 rounded-12 border border-hair bg-paper-card px-14 py-10 font-chat text-14'
  const text = (
    <>
      <span className="text-ink">{label}</span>
      <span className={type === 'hotline' ? 'text-cinnabar-d' : 'text-ink-soft'}>{contact}</span>
    </>
  )
  const testId = testIdProps(`chat.status-sheet.intervention.referral.${type}`)
  return type === 'hotline' ? (
    <a className={classNames(look, 'active:bg-paper-3')} href={`tel:${contact}`} {...testId}>
      {text}
    </a>
  ) : (
    <div className={look} {...testId}>
      {text}
    </div>
  )
}

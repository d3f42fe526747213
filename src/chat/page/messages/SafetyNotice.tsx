import type { ReactNode } from 'react'
import type { SafetyReferral } from '@/chat/engine/messages/Intervention.ts'
import type { PresentedIntervention } from '@/chat/engine/messages/presentIntervention.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface SafetyNoticeProps {
  notice: PresentedIntervention
  /** Begins the test ids of the list of help. */
  tid: string
  /** Stands between the words and the help beyond the chat. */
  children?: ReactNode
}

/** Why there is no ordinary answer, and who can help. */
export const SafetyNotice = ({ notice, tid, children }: SafetyNoticeProps) => (
  <>
    <h2
      className={classNames(
        'font-chat text-17',
        notice.emphasis === 'high' ? 'font-medium text-cinnabar' : 'text-ink',
      )}
    >
      安全提醒
    </h2>
    <p className="whitespace-pre-line font-chat text-15 text-ink-soft leading-[1.7]">{notice.message}</p>
    {children}
    {notice.referrals.length > 0 && (
      <div className="flex flex-col gap-10" {...testIdProps(`${tid}.referrals`)}>
        {notice.referrals.map(referral => (
          <Referral
            key={`${referral.type}:${referral.contact}`}
            referral={referral}
            tid={`${tid}.referral.${referral.type}`}
          />
        ))}
      </div>
    )}
  </>
)

/** The number of a hotline can be called with a tap. */
function Referral({ referral, tid }: { referral: SafetyReferral; tid: string }) {
  const { type, label, contact } = referral
  const look =
    'flex min-h-touch-target flex-wrap items-center justify-between gap-x-12 rounded-12 border border-hair bg-paper-card px-14 py-10 font-chat text-14'
  const text = (
    <>
      <span className="text-ink">{label}</span>
      <span className={type === 'hotline' ? 'text-cinnabar-d' : 'text-ink-soft'}>{contact}</span>
    </>
  )
  return type === 'hotline' ? (
    <a
      className={classNames(look, 'active:bg-paper-3')}
      href={`tel:${encodeURIComponent(contact)}`}
      {...testIdProps(tid)}
    >
      {text}
    </a>
  ) : (
    <div className={look} {...testIdProps(tid)}>
      {text}
    </div>
  )
}

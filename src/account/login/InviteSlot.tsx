import { useState } from 'react'
import { BasicIcon } from '@/ui/icons/BasicIcon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { DropInviteConfirm } from './DropInviteConfirm.tsx'

interface InviteSlotProps {
  /** Null leaves the place empty. */
  inviteCode: string | null
  bonus: string | null
  onDecline: () => void
}

/** Anybody can make a link to this page: what is no code would be their words on it. */
const INVITE_CODE = /^[\w-]+$/

/** The invitation that comes with the link, and the way out of it. */
export function InviteSlot({ inviteCode, bonus, onDecline }: InviteSlotProps) {
  const [isAsking, setAsking] = useState(false)

  return (
    <div {...testIdProps('login.invite-slot')} className="flex h-22 items-center justify-center">
      {inviteCode && INVITE_CODE.test(inviteCode) && (
        <div
          {...testIdProps('login.invite-code-row')}
          className="flex max-w-full items-center gap-6 font-ui text-12 text-ink-soft"
        >
          <span className="shrink-0">邀请码</span>
          <span className="truncate text-ink-soft tracking-[0.04em]">{inviteCode}</span>
          <button
            type="button"
            {...testIdProps('login.invite-code-del')}
            aria-label="删除邀请关系"
            className="-mx-8 flex size-34 shrink-0 items-center justify-center"
            onClick={() => setAsking(true)}
          >
            <span className="flex size-16 items-center justify-center rounded-full bg-paper-3">
              <BasicIcon name="close" size={10} color="ink-faint" strokeWidth={2.2} />
            </span>
          </button>
        </div>
      )}
      <DropInviteConfirm
        visible={isAsking}
        bonus={bonus}
        onClose={() => setAsking(false)}
        onDrop={() => {
          setAsking(false)
          onDecline()
        }}
      />
    </div>
  )
}

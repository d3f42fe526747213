/*
 * Asks before an invitation is given up, and names what is lost with it. Nothing changes here: the
 * caller closes the dialog and drops the invitation.
 */
import { Button } from '@/ui/Button.tsx'
import { LoginDialog } from './LoginDialog.tsx'

interface DropInviteConfirmProps {
  visible: boolean
  /** The credits that the invitation adds. */
  bonus: string | null
  /**
   * Dropping does not call `onClose`, so the caller has to hide the dialog in this handler too.
   */
  onDrop: () => void
  onClose: () => void
}

/**
 * Without a `bonus` the sentence speaks of the gift in general, leaving no gap where the amount
 * would be.
 */
export const DropInviteConfirm = ({ visible, bonus, onDrop, onClose }: DropInviteConfirmProps) => (
  <LoginDialog
    visible={visible}
    title="删除邀请关系?"
    onClose={onClose}
    testId="login.del-confirm"
    blur={3}
    className="justify-center"
  >
    <p className="mt-12 mb-24 break-keep font-body text-14 text-ink-soft leading-[1.8]">
      {bonus ? `删除后将放弃 ${bonus} 邀请加赠，以普通方式进入。` : '删除后将放弃邀请礼，以普通方式进入。'}
    </p>
    <div className="flex gap-12">
      <Button variant="secondary" className="flex-1" onClick={onClose} data-testid="login.del-cancel">
        取消
      </Button>
      <Button variant="danger" className="flex-1" onClick={onDrop} data-testid="login.del-confirm-yes">
        确定删除
      </Button>
    </div>
  </LoginDialog>
)

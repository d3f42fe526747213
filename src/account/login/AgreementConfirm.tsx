/*
 * Asks in a dialog for consent to the two linked documents before a login goes on. It keeps no
 * state: the caller decides when it is visible and acts on the answer.
 */
import { LegalDocLink } from '@/account/legal/LegalDocLink.tsx'
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LoginDialog } from './LoginDialog.tsx'

interface AgreementConfirmProps {
  visible: boolean
  /**
   * Words of the main button, chosen by the caller because they depend on what agreeing leads to.
   */
  confirmLabel: string
  onAgree: () => void
  onDecline: () => void
}

/**
 * Closing the dialog and the button under the card both end in `onDecline`, so consent comes from
 * the main button alone.
 */
export const AgreementConfirm = ({ visible, confirmLabel, onAgree, onDecline }: AgreementConfirmProps) => (
  <LoginDialog
    visible={visible}
    title="请阅读并同意协议"
    onClose={onDecline}
    testId="login.agree-confirm"
    blur={4}
    className="justify-end pb-[calc(env(safe-area-inset-bottom,0px)+28px)]"
    footer={
      <button
        type="button"
        {...testIdProps('login.agree-dismiss')}
        className="mx-auto mt-12 flex h-44 items-center px-24 font-body text-15 text-white"
        onClick={onDecline}
      >
        暂不同意
      </button>
    }
  >
    <p className="mt-12 mb-24 break-keep font-body text-14 text-balance text-ink-soft leading-[1.8]">
      为保障你的权益，请阅读并同意
      <LegalDocLink doc="user" tone="link" />与<LegalDocLink doc="privacy" tone="link" />
    </p>
    <Button
      variant="primary"
      size="tall"
      className="w-full"
      onClick={onAgree}
      data-testid="login.agree-confirm-main"
    >
      {confirmLabel}
    </Button>
  </LoginDialog>
)

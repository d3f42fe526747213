/*
 * Draws the row for the SMS code with its send button, and the note that stands in the form when
 * codes cannot be sent. Both only show what they are given: sending, the countdown and the retry
 * belong to the caller.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LoginInput, LoginRow } from './LoginRow.tsx'
import type { PhoneRegionState } from './phoneRegionState.ts'

interface CodeRowProps {
  hidden: boolean
  otp: string
  onOtp: (text: string) => void
  canSend: boolean
  isSending: boolean
  cooldownSeconds: number
  wasSent: boolean
  onSend: () => void
}

/**
 * `request` gathers the props not named here, which carries the countdown and `wasSent` on to
 * `sendLabel`. The colour also looks at `isSending`, because the login page turns `canSend` off
 * during a request and the label would otherwise go pale while it pulses.
 */
export const CodeRow = ({ hidden, otp, onOtp, canSend, isSending, onSend, ...request }: CodeRowProps) => (
  <LoginRow testId="login.row-otp" hidden={hidden}>
    <LoginInput
      type="text"
      inputMode="numeric"
      autoComplete="one-time-code"
      placeholder="6 位短信验证码"
      value={otp}
      onText={onOtp}
    />
    <button
      type="button"
      {...testIdProps('login.send-otp')}
      disabled={!canSend}
      className={classNames(
        'h-full shrink-0 pr-16 pl-12 font-ui text-14 tabular-nums transition-colors',
        canSend || isSending ? 'text-cinnabar' : 'text-ink-ghost',
        isSending && 'animate-ink-pulse',
      )}
      onClick={onSend}
    >
      {sendLabel(request)}
    </button>
  </LoginRow>
)

/**
 * The countdown wins over `wasSent`: 42 seconds left gives "42s 后重发", and at 0 a code sent before
 * gives "重新获取".
 */
function sendLabel({ cooldownSeconds, wasSent }: Pick<CodeRowProps, 'cooldownSeconds' | 'wasSent'>) {
  if (cooldownSeconds > 0) return `${cooldownSeconds}s 后重发`
  return wasSent ? '重新获取' : '获取验证码'
}

interface SmsUnavailableNoteProps {
  reason: PhoneRegionState['unavailableReason']
  isRetrying: boolean
  onRetry: () => void
}

/**
 * Whatever the reason, other than 'no-region', the note speaks of the service as a whole.
 */
export const SmsUnavailableNote = ({ reason, isRetrying, onRetry }: SmsUnavailableNoteProps) => (
  <p
    {...testIdProps('login.sms-unavailable')}
    className="flex items-center px-4 font-ui text-12 text-ink-soft"
  >
    {reason === 'no-region' ? '该地区暂不支持短信登录' : '短信服务暂不可用，请稍后重试'}
    <button
      type="button"
      {...testIdProps('login.sms-retry')}
      disabled={isRetrying}
      className={classNames('-my-8 px-8 py-8 text-cinnabar-d', isRetrying && 'animate-ink-pulse')}
      onClick={onRetry}
    >
      重试
    </button>
  </p>
)

import { useEffect, useEffectEvent, useState } from 'react'
import { sessionFromAuthResponse } from '@/api/sessionFromAuthResponse.ts'
import { attemptLogin } from '@/navigation/attemptLogin.ts'
import { authChannel } from '@/platform/authChannel.ts'
import type { AuthResponse } from '@/shared/AuthSession.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { shixiongAvatarUrl } from '@/ui/tokens/defaultAvatars.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import type { HandoffProduct } from './useHandoffClaim.ts'

interface HandoffIdentityProps {
  product: HandoffProduct | null
  /** Another account is signed in now. */
  onSignedIn(): void
}

/** The payment belongs to another account: its owner signs in with the phone's number. */
export function HandoffIdentity({ product, onSignedIn }: HandoffIdentityProps) {
  const { label, error, isBusy, go } = useQuickLogin(onSignedIn)
  return (
    <div
      className="flex flex-col items-center pt-40 text-center font-body"
      {...testIdProps('payment-handoff.state.actor_mismatch')}
    >
      <span className="flex size-96 items-center justify-center rounded-full border border-hair-2 bg-[radial-gradient(circle_at_35%_28%,var(--seal-hi),var(--seal-lo))]">
        <img src={shixiongAvatarUrl} alt="" className="size-80 rounded-full object-cover" />
      </span>
      <p className="mt-20 text-12 text-ink-soft tracking-widest">身份确认</p>
      <h2 className="mt-4 font-brush text-24 text-ink">继续支付</h2>
      <p className="mt-8 text-14 text-ink-soft">请先使用手机号快捷登录。</p>
      {product && (
        <p className="mt-20 w-full rounded-card border border-hair bg-paper-card px-16 py-14 text-15 text-ink">
          <span className="mb-4 block text-12 text-ink-soft">本次购买</span>
          {product.title} × {product.purchaseQuantity}
        </p>
      )}
      <Button
        variant="primary"
        size="tall"
        disabled={isBusy}
        className="mt-24 w-full"
        onClick={go}
        data-testid="payment-handoff.bind-phone"
      >
        {label}
      </Button>
      {error && <p className="mt-12 text-13 text-cinnabar-d">{error}</p>}
    </div>
  )
}

/** The surrounding app may know the user's phone number. It prepares by itself, once. */
function useQuickLogin(onSignedIn: () => void) {
  const [loginTicket, setLoginTicket] = useState<string | null>(null)
  const [error, setError] = useState<string | null>(null)
  const { isRunning, run } = useOneAtATime()

  async function prepare() {
    setError(null)
    const result = await attemptLogin(authChannel.signIn)
    if (result.kind === 'need_phone') setLoginTicket(result.loginTicket)
    else setError('手机号登录暂未就绪，请重试')
  }

  async function signIn(ticket: string) {
    setError(null)
    const result = await attemptLogin(() => authChannel.signIn({ loginTicket: ticket }))
    if (result.kind !== 'authed') {
      setLoginTicket(null)
      setError('手机号登录未完成，请重试')
      return
    }
    const { humanId, token, refreshToken, boundOrgId } = sessionFromAuthResponse(
      result.credential as AuthResponse,
    )
    const { setSession, setBoundOrg } = useSessionStore.getState()
    onSignedIn()
    setSession(humanId, token, refreshToken)
    setBoundOrg(boundOrgId)
  }

  const prepareAtStart = useEffectEvent(() => run(prepare))
  useEffect(() => void prepareAtStart(), [])

  return {
    error,
    isBusy: isRunning,
    label: isRunning ? '正在准备…' : loginTicket ? '手机号快捷登录' : '重新准备登录',
    go: () => void run(() => (loginTicket ? signIn(loginTicket) : prepare())),
  }
}

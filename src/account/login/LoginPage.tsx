/*
 * Draws the login screen and joins its state for two ways in: a phone number with an SMS code, or
 * one with a password. What is typed goes through `dispatch` into one form and comes back to the
 * rows as props. The phone checks and the region picker load late, and until the checks are there
 * neither sending nor submitting is possible. A submit without consent asks for it first, and
 * agreeing in the dialog logs in at once. An invitation from the link changes the gift and the
 * button words until it is declined.
 */
import { type FormEvent, useEffect, useState } from 'react'
import { AgreeCheckbox } from '@/account/legal/AgreeCheckbox.tsx'
import { LegalDocLink } from '@/account/legal/LegalDocLink.tsx'
import type { ChannelConfig } from '@/api/accountEndpoints.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { applySystemBarTheme } from '@/platform/systemBars.ts'
import { clock } from '@/shared/clock.ts'
import { formatCreditAmount, formatCreditDifference } from '@/shared/money.ts'
import { APP_ICON_DATA_URI } from '@/ui/brand/appIconDataUri.ts'
import { splashMountainsImage } from '@/ui/brand/splashMountainsImage.ts'
import { classNames } from '@/ui/classNames.ts'
import { buttonClass } from '@/ui/classRecipes.ts'
import { lockPageScroll } from '@/ui/frame/lockPageScroll.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { AgreementConfirm } from './AgreementConfirm.tsx'
import { CodeRow, SmsUnavailableNote } from './CodeRow.tsx'
import { InviteSlot } from './InviteSlot.tsx'
import { BrandHead, SignupGiftHead } from './LoginHead.tsx'
import type { LoginMode } from './loginForm.ts'
import { type LoginLink, readLoginLink } from './loginLink.ts'
import { PasswordRow } from './PasswordRow.tsx'
import { PhoneRow } from './PhoneRow.tsx'
import { isServedRegion } from './phoneRegionState.ts'
import { useAgreement } from './useAgreement.ts'
import { useCodeRequest } from './useCodeRequest.ts'
import { useLateModule } from './useLateModule.ts'
import { useLogin } from './useLogin.ts'
import { useLoginForm } from './useLoginForm.ts'
import './loginPage.css'

/** By then the page is drawn on a slow line, too, and most people have begun to type. */
const CHECKS_AFTER_MS = 10_000

/**
 * Both loaders stand outside the component, so `useLateModule` gets the same function on every
 * render. The dynamic imports keep the two modules out of the page's first load.
 */
const loadLoginChecks = () => import('@/shared/signIn/loginChecks.ts')
const loadRegionPicker = () => import('./LoginRegionPicker.tsx')

function LoginPage() {
  const query = usePageQuery()
  // The link is read once, on the first render. A later change of the query does not touch the
  // invitation or the redirect.
  const [link] = useState(() => readLoginLink(query))
  const { form, dispatch, signupGrant, reloadConfig } = useLoginForm()
  const invitation = useInvitation(link, signupGrant)
  // This hook and `useLogin` get the form's `dispatch`, so what they learn can land in the same
  // form the fields write to.
  const code = useCodeRequest(link, dispatch)
  const { logIn, isSubmitting } = useLogin(link.redirect, dispatch)
  const agreement = useAgreement()
  // In code mode a tap on the calling code opens the picker only when the regions are 'available';
  // with another status the tap sets this to false. In password mode it opens regardless.
  const [isPickingRegion, setPickingRegion] = useState(false)
  const regionPicker = useLateModule(loadRegionPicker, isPickingRegion)
  const [needsChecks, setNeedsChecks] = useState(false)
  // Focus in the form or the timer sets `needsChecks`. The test on `phone` covers a number that is
  // there without either.
  const checks = useLateModule(loadLoginChecks, needsChecks || form.phone !== '')
  // A page that is left open must have them before a new release takes them from the server.
  useEffect(() => clock.after(CHECKS_AFTER_MS, () => setNeedsChecks(true)), [])
  useLoginScreen()

  const { mode, phone, otp, password } = form
  const isCodeMode = mode === 'otp'
  // The invitation counts in code mode only. With a password the button has its plain words and
  // the invite slot gets no code.
  const isInviteMode = isCodeMode && invitation.isInvited
  const number = { phone, region: form.region.region }
  // The comparison with `true` turns the missing answer of checks that are not loaded into false.
  // The running countdown goes to the check as well, so the rule for sending again lies there.
  const canSend =
    !code.isSending &&
    isServedRegion(form.region) &&
    checks?.canSendOtp({ ...number, cooldownSeconds: code.cooldownSeconds }) === true
  // `=== true` binds to the whole bracket, so the answer for either mode becomes a plain boolean.
  // A running login blocks a second one.
  const canSubmit =
    !isSubmitting &&
    (isCodeMode
      ? checks?.canVerifyOtp({ ...number, otp })
      : checks?.canPasswordLogin({ ...number, password })) === true

  const chooseMode = (next: LoginMode) => dispatch({ type: 'modeChosen', mode: next })

  // `preventDefault` keeps the browser from sending the form and reloading the page. The submit
  // button is only `aria-disabled` and still fires, as the Enter key can, so `canSubmit` has to be
  // tested again here.
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault()
    if (!canSubmit) return
    if (agreement.agreed) void logIn(form)
    else agreement.ask()
  }

  // Logs in directly, not through `handleSubmit`: that one reads `agreed` as this render saw it,
  // from before `accept`, and would ask again.
  const handleAgree = () => {
    agreement.accept()
    void logIn(form)
  }

  return (
    <div className="tv-login-page h-full overflow-y-auto overscroll-contain">
      <LoginScenery />
      <main className="tv-login-column relative flex flex-col pt-[9dvh] pb-40">
        {/* An open keyboard leaves little room, which the form needs more. Seen from the first moment, the emblem
            tells the waiting eye that the page is there. */}
        <img
          {...testIdProps('login.brand-icon')}
          src={APP_ICON_DATA_URI}
          alt="塔维"
          className="pointer-events-none -mt-24 -mb-48 size-212 animate-rise-in [--tv-rise-opacity:0.4] self-center [@media(max-height:540px)]:hidden"
        />
        <div className="h-96 animate-rise-in [animation-delay:0.06s]">
          {isCodeMode && (invitation.grantAmount || form.region.status === 'loading') ? (
            <SignupGiftHead amount={invitation.grantAmount} isInvited={invitation.isInvited} />
          ) : (
            <BrandHead />
          )}
        </div>
        <form
          className="mt-28 flex animate-rise-in flex-col gap-12 [animation-delay:0.14s]"
          noValidate
          onFocus={() => setNeedsChecks(true)}
          onSubmit={handleSubmit}
        >
          <PhoneRow
            callingCode={form.region.callingCode}
            phone={phone}
            onPhone={text => dispatch({ type: 'phoneTyped', text })}
            onRegionClick={() => setPickingRegion(!isCodeMode || form.region.status === 'available')}
          />
          {isCodeMode && form.region.unavailableReason && (
            <SmsUnavailableNote
              reason={form.region.unavailableReason}
              isRetrying={form.region.status === 'loading'}
              onRetry={reloadConfig}
            />
          )}
          <CodeRow
            {...code}
            hidden={!isCodeMode}
            otp={otp}
            onOtp={text => dispatch({ type: 'otpTyped', text })}
            canSend={canSend}
            onSend={() => void code.requestCode(form, invitation.isDeclined)}
          />
          <PasswordRow
            form={form}
            onPassword={text => dispatch({ type: 'passwordTyped', text })}
            onUseCode={() => chooseMode('otp')}
          />
          <AgreementRow
            agreed={agreement.agreed}
            isShaking={agreement.isShaking}
            onToggle={agreement.toggle}
          />
          <button
            type="submit"
            {...testIdProps('login.cta')}
            aria-disabled={!canSubmit}
            className={buttonClass('primary', { size: 'hero', disabled: !canSubmit && !isSubmitting })}
          >
            <span className={classNames(isSubmitting && 'animate-ink-pulse')}>
              {isInviteMode ? '注册领取' : '进 入'}
            </span>
          </button>
        </form>
        <ModeLink mode={mode} onChoose={chooseMode} />
        <InviteSlot
          inviteCode={isInviteMode ? link.inviteCode : null}
          bonus={invitation.bonus}
          onDecline={invitation.decline}
        />
      </main>

      <AgreementConfirm
        visible={agreement.isAsking}
        confirmLabel={isInviteMode ? '同意并注册领取' : '同意并进入'}
        onAgree={handleAgree}
        onDecline={agreement.decline}
      />
      {regionPicker && (
        <regionPicker.LoginRegionPicker
          form={form}
          visible={isPickingRegion}
          onClose={() => setPickingRegion(false)}
          onSelect={binding => dispatch({ type: 'regionChosen', binding })}
        />
      )}
    </div>
  )
}

/** Mountains behind the form. They arrive after it, and fade in. */
function LoginScenery() {
  // Turns true in the image's `onLoad`, which starts the opacity transition from 0 to 42. If the
  // image fails to load it stays transparent and the form is unaffected.
  const [isLoaded, setLoaded] = useState(false)
  return (
    <img
      src={splashMountainsImage()}
      alt=""
      onLoad={() => setLoaded(true)}
      className={classNames(
        'tv-login-mountains pointer-events-none fixed inset-0 size-full object-cover object-top transition-opacity duration-500 md:object-center',
        isLoaded ? 'opacity-42' : 'opacity-0',
      )}
    />
  )
}

interface AgreementRowProps {
  agreed: boolean
  /**
   * Passed on to the drawn mark; the native input takes no part in it.
   */
  isShaking: boolean
  onToggle: () => void
}

/**
 * Consent is controlled from outside: the input shows `agreed` and a change merely calls
 * `onToggle`, so without a new prop the mark stays as it was.
 */
const AgreementRow = ({ agreed, isShaking, onToggle }: AgreementRowProps) => (
  <label
    {...testIdProps('login.agree-row')}
    className="flex items-center justify-center gap-8 py-6 font-ui text-12 text-ink-soft"
  >
    <input type="checkbox" className="sr-only" checked={agreed} onChange={onToggle} />
    <AgreeCheckbox checked={agreed} size={16} shaking={isShaking} />
    <span>
      我已阅读并同意
      <LegalDocLink doc="user" tone="link" />与<LegalDocLink doc="privacy" tone="link" />
    </span>
  </label>
)

/**
 * Offers the mode that is not in use. Both buttons are of type "button", and the link stands
 * outside the form, so changing the mode cannot submit it.
 */
const ModeLink = ({ mode, onChoose }: { mode: LoginMode; onChoose: (mode: LoginMode) => void }) => (
  <p className="my-8 animate-rise-in text-center font-ui text-13 text-ink-soft [animation-delay:0.14s]">
    {mode === 'otp' ? (
      <>
        已设过密码？
        <button
          type="button"
          {...testIdProps('login.switch-to-password')}
          className="py-8 text-cinnabar-d"
          onClick={() => onChoose('password')}
        >
          用密码登录 ›
        </button>
      </>
    ) : (
      <button
        type="button"
        {...testIdProps('login.switch-to-otp')}
        className="py-8 text-cinnabar-d"
        onClick={() => onChoose('otp')}
      >
        ‹ 用验证码登录 / 注册
      </button>
    )}
  </p>
)

/**
 * Undefined as long as no grant is known, and partial because either amount can be missing.
 * Readers therefore have to use `?.` and cope with an absent value.
 */
type SignupGrant = Partial<ChannelConfig['signupGrantCredits']> | undefined

/** The inviter named by the link, and what a new account gets with and without them. */
function useInvitation(link: LoginLink, grant: SignupGrant) {
  // Starts from the link's own opt-out, so a link can arrive with its invitation already declined.
  const [isDeclined, setDeclined] = useState(link.referralOptOut)
  // Needs a code and no refusal. `isDeclined` is returned separately because a link without a code
  // is not invited either, yet nobody declined anything.
  const isInvited = link.inviteCode !== '' && !isDeclined
  return {
    isInvited,
    isDeclined,
    // One way: nothing on the page sets it back, so a declined invitation stays declined until the
    // page is mounted again.
    decline: () => setDeclined(true),
    grantAmount: formatCreditAmount(isInvited ? grant?.withReferrer : grant?.withoutReferrer),
    bonus: formatCreditDifference(grant?.withReferrer, grant?.withoutReferrer),
  }
}

/** The phone's bars take the page's tone, and the page stays in its place under the fingers. */
function useLoginScreen() {
  // Runs once on mount, and the cleanup undoes both steps when the page goes: first the scroll
  // lock, then the bar theme, which returns to 'paper'. `?.` is there because `lockPageScroll` may
  // give nothing to undo.
  useEffect(() => {
    applySystemBarTheme('login')
    const unlockScroll = lockPageScroll('tv-login-page')
    return () => {
      unlockScroll?.()
      applySystemBarTheme('paper')
    }
  }, [])
}

export default wrapPage(LoginPage)

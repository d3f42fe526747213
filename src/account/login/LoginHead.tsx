/*
 * Draws the two heads that can stand above the login form, the signup gift or the brand. Both fill
 * the height of their parent and align to its bottom, so exchanging them does not move the form.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface SignupGiftHeadProps {
  /** Null until the server has told it: the place stays empty, and nothing moves when it comes. */
  amount: string | null
  isInvited: boolean
}

/**
 * While `amount` is null the head is `invisible`, which still takes up its space.
 */
export const SignupGiftHead = ({ amount, isInvited }: SignupGiftHeadProps) => (
  <div
    {...testIdProps('login.signup-grant-head')}
    className={classNames(
      'flex h-full flex-col items-center justify-end',
      amount ? 'animate-mask-in' : 'invisible',
    )}
  >
    {isInvited && <span {...testIdProps('login.invite-head')} />}
    <p className="font-body text-15 text-ink-soft tracking-[0.16em]">首次注册可得</p>
    <p className="mt-6 flex h-52 items-baseline gap-8 font-body text-16 text-ink-soft leading-[3.25rem]">
      {amount && (
        <span {...testIdProps('login.invite-grant-amount')} className="font-brush text-52 text-cinnabar">
          {amount}
        </span>
      )}
      积分
    </p>
  </div>
)

/**
 * Letter spacing also adds a gap after the last character. The left padding of the same width,
 * 0.24em and 0.5em, balances it and keeps the words centred.
 */
export const BrandHead = () => (
  <div className="flex h-full flex-col items-center justify-end">
    <h1 className="pl-[0.24em] font-brush text-44 text-ink leading-none tracking-[0.24em]">塔维</h1>
    <p className="mt-12 pl-[0.5em] font-ui text-13 text-ink-faint tracking-[0.5em]">智慧之道</p>
  </div>
)

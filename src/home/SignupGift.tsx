/*
 * Takes the sign-up notice once the page is visible and shows the granted credits in a burst for
 * 6.6 seconds. The first effect moves the notice into state, the state brings up the burst and
 * starts the timer of the second effect, and the timer empties the state again.
 */
import { useEffect, useState } from 'react'
import { consumeSignupCreditsNotice } from '@/navigation/signupCreditsNotice.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { clock } from '@/shared/clock.ts'
import { formatCreditAmount } from '@/shared/money.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useRemainingCards } from './records/useRemainingCards.ts'

const SIGNUP_GIFT_MS = 6600

/** Greets a new user, once, with what the account begins with. */
export function SignupGift() {
  const [credits, setCredits] = useState<string | null>(null)
  // Home may have stood below the login since before the account was made.
  const isPageVisible = usePageVisible()
  useEffect(() => {
    // The order matters: consuming uses the notice up, so visibility is tested first and a hidden
    // page leaves it for later. It is done in an effect because rendering must not have such side
    // effects.
    const granted = isPageVisible && consumeSignupCreditsNotice()
    if (granted) setCredits(formatCreditAmount(granted.credits))
  }, [isPageVisible])
  useEffect(() => {
    // What clock.after returns becomes the effect's cleanup, which React runs when the credits
    // change or the component unmounts.
    if (credits) return clock.after(SIGNUP_GIFT_MS, () => setCredits(null))
  }, [credits])
  return credits && <SignupGiftBurst credits={credits} />
}

function SignupGiftBurst({ credits }: { credits: string }) {
  // Null leaves the line out; a count of 0 would still be shown.
  const reportCards = useRemainingCards()
  return (
    <div
      className="pointer-events-none absolute top-170 left-1/2 z-30 font-keben"
      {...testIdProps('home.signup-gift')}
    >
      <div className="tv-ob-gift-ring absolute -top-67 -left-110 size-220 rounded-full border-[1.5px] border-ochre/45 bg-paper-card shadow-sheet" />
      <div className="tv-ob-gift-pop absolute top-0 flex w-220 -translate-x-1/2 flex-col items-center">
        <div className="flex h-66 items-baseline gap-10 whitespace-nowrap text-ochre leading-[calc(66*var(--spacing))]">
          <span className="font-bold text-46 [text-shadow:0_0_1.5rem_var(--ochre-35)]">+{credits}</span>
          <span className="font-semibold text-19 text-ink tracking-[1px]">积分</span>
        </div>
        {reportCards !== null && (
          <p
            className="text-14 text-ink-soft leading-[1.4] tracking-[1px]"
            {...testIdProps('home.signup-gift.report-cards')}
          >
            报告卡 {reportCards} 张
          </p>
        )}
      </div>
    </div>
  )
}

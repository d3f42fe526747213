/*
 * Checks when the sign-up gift appears: not while the home page is hidden, once when it is seen,
 * and not after a logout reset. The tests leave a real notice through rememberSignupCredits and
 * steer visibility through the context.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { rememberSignupCredits } from '@/navigation/signupCreditsNotice.ts'
import { PageVisibleContext } from '@/pagestack/usePageShow.ts'
import type { AuthResponse } from '@/shared/AuthSession.ts'
import { logoutReset } from '@/state/logout.ts'
import { SignupGift } from './SignupGift.tsx'

// With null the line about report cards is left out, and the tests need no data for it.
vi.mock('./records/useRemainingCards.ts', () => ({ useRemainingCards: () => null }))
afterEach(cleanup)

const home = (isVisible: boolean) => (
  <PageVisibleContext value={isVisible}>
    <SignupGift />
  </PageVisibleContext>
)

const signUp = () => rememberSignupCredits({ isNewUser: true, signupGrantedCredits: '30000' } as AuthResponse)

test('a home page that stood below the login tells of the gift once it is seen, and only then', () => {
  const { rerender } = render(home(false))
  signUp()
  // A render while hidden must leave the notice unconsumed, or the next step would find nothing.
  rerender(home(false))
  expect(screen.queryByTestId('home.signup-gift')).toBeNull()
  rerender(home(true))
  expect(screen.getByTestId('home.signup-gift').textContent).toContain('+3 万')

  // A fresh mount has no state of its own, so this shows that the notice itself is used up.
  cleanup()
  render(home(true))
  expect(screen.queryByTestId('home.signup-gift')).toBeNull()
})

test('whoever signs in next isn’t told of it', () => {
  signUp()
  logoutReset()
  render(home(true))
  expect(screen.queryByTestId('home.signup-gift')).toBeNull()
})

import { useState } from 'react'
import type { ChannelConfig } from '@/api/accountEndpoints.ts'
import { formatCreditAmount, formatCreditDifference } from '@/shared/money.ts'
import type { LoginLink } from './loginLink.ts'

type SignupGrant = Partial<ChannelConfig['signupGrantCredits']> | undefined

/** The inviter named by the link, and what a new account gets with and without them. */
export function useInvitation(link: LoginLink, grant: SignupGrant) {
  const [isDeclined, setDeclined] = useState(link.referralOptOut)
  const isInvited = link.inviteCode !== '' && !isDeclined
  return {
    isInvited,
    isDeclined,
    decline: () => setDeclined(true),
    grantAmount: formatCreditAmount(isInvited ? grant?.withReferrer : grant?.withoutReferrer),
    bonus: formatCreditDifference(grant?.withReferrer, grant?.withoutReferrer),
  }
}

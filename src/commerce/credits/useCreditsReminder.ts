import { useEffect, useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { RenewalReminder } from '@/api/commerce/parseCredits.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import type { LowBalanceReminder } from '@/shared/payments/lowBalanceReminder.ts'

type CreditsReminder =
  { kind: 'renewal'; renewal: RenewalReminder } | { kind: 'low_balance'; lowBalance: LowBalanceReminder }

const noReminder = () => ({ reminder: null })

/** The one thing that the user should know of. Without an answer there is none: the page works all the same. */
export function useCreditsReminder() {
  const [reminder, setReminder] = useState<CreditsReminder | null>(null)
  const known = useRef<CreditsReminder | null>(null)
  const isAsking = useRef(false)

  async function look() {
    if (isAsking.current || known.current?.kind === 'renewal') return
    isAsking.current = true
    const { reminder: renewal } = await quietCommerceClient.getRenewalReminder().catch(noReminder)
    if (renewal) known.current = { kind: 'renewal', renewal }
    else if (!known.current) {
      const { reminder: lowBalance } = await quietApiClient.getLowBalanceReminder().catch(noReminder)
      known.current = lowBalance && { kind: 'low_balance', lowBalance }
    }
    setReminder(known.current)
    isAsking.current = false
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, and then whenever the page is shown again
  useEffect(() => void look(), [])
  usePageShow(look)

  return {
    reminder,
    /** The user goes to settle it: on their return it may be gone. */
    follow() {
      known.current = null
    },
  }
}

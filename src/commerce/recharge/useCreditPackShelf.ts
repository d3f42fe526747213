import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { isPositiveIntegerText } from '@/shared/values.ts'
import { useRechargeConfig } from '@/state/hooks/creditHooks.ts'
import { useCreditPackOffers } from '@/state/hooks/creditPackHooks.ts'

/** What is for sale, or why there is nothing to choose from. */
export type CreditPackShelf =
  | { kind: 'open'; packs: CreditPackOffer[]; balanceCap: string }
  | { kind: 'closed'; text: string; balanceCap?: string; retry?: () => void }

export function useCreditPackShelf(readiness: PaymentReadiness): CreditPackShelf {
  const { state, options, generation, handoffWithoutGrant, refresh } = readiness
  const config = useRechargeConfig()
  const offers = useCreditPackOffers({
    surface: 'native_shell',
    options,
    generation,
    enabled: true,
    safeCatalog: handoffWithoutGrant,
  })

  if (config.isPending) return { kind: 'closed', text: '购买配置加载中…' }
  const balanceCap = config.data?.balanceCapCredits
  if (!isPositiveIntegerText(balanceCap)) {
    return { kind: 'closed', text: '购买配置暂不可用', retry: () => void config.refetch() }
  }
  const isUnavailable = state === 'bridge_unavailable'
  if (offers.data?.length && !isUnavailable) return { kind: 'open', packs: offers.data, balanceCap }
  // Without WeChat's word there are no prices; the page offers to ask for it again.
  if (state === 'proof_rejected') return { kind: 'closed', text: '当前暂不可购买', balanceCap }
  const isLoading = !offers.data && offers.readState !== 'error' && !isUnavailable
  if (isLoading) return { kind: 'closed', text: '购买档位加载中…', balanceCap }
  return {
    kind: 'closed',
    text: '购买档位暂未上架，请稍后再来',
    balanceCap,
    // Without a way to pay the page has said so already.
    ...(!isUnavailable && { retry: () => void refresh() }),
  }
}

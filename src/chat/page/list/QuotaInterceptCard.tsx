/*
 * Says that a question wasn't sent for want of credits and offers what helps. The tier in `signal`
 * picks the labels from `OFFERS`, while the parent decides where the buttons lead.
 */
import type { QuotaTier, QuotaUpsell } from '@/chat/engine/messages/quotaUpsell.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { QuotaCard } from '@/commerce/credits/QuotaCard.tsx'
import { useFreshCredits } from '@/commerce/credits/useFreshCredits.ts'

/** What helps, by what the user holds. */
const OFFERS: Readonly<
  Record<QuotaTier, { primaryLabel: string; primaryBadge?: string; secondaryLabel?: string }>
> = {
  none: { primaryLabel: '开通会员', primaryBadge: '更划算', secondaryLabel: '直接购买积分' },
  low: { primaryLabel: '升级会员', primaryBadge: '更划算', secondaryLabel: '直接购买积分' },
  max: { primaryLabel: '购买积分' },
}

interface QuotaInterceptCardProps {
  signal: QuotaUpsell
  onPrimary: () => void
  onSecondary: () => void
  onAbout: () => void
}

export function QuotaInterceptCard({ signal, onPrimary, onSecondary, onAbout }: QuotaInterceptCardProps) {
  // Taken with `getState`, because just the action is wanted and the card needn't follow the
  // store.
  useFreshCredits(useChatStore.getState().clearError)
  // The spread fills in the labels: 'low' brings a badge and a second label, whereas 'max' has a
  // primary label alone and leaves the other two undefined.
  return (
    <div className="flex animate-rise-in justify-center pt-18">
      <div className="w-[82%]">
        <QuotaCard
          title="积分不足，这一问未发出"
          subline="什么是积分？"
          onSubline={onAbout}
          {...OFFERS[signal.tier]}
          onPrimary={onPrimary}
          onSecondary={onSecondary}
          secondaryAsButton
          testIdPrefix="chat.quota-intercept"
        />
      </div>
    </div>
  )
}

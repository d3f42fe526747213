import { requireLogin } from '@/navigation/requireLogin.ts'
import { SUBSCRIPTION_SLOTS, subscriptionTierLabels } from '@/shared/payments/subscriptionProducts.ts'
import { Button } from '@/ui/Button.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { tierBenefits } from './tierTexts.ts'

/** What the tiers are for. Their prices need a login. */
export const GuestTiers = () =>
  SUBSCRIPTION_SLOTS.map(slot => (
    <PaperCard key={slot} data-testid={`subscription.guest-tier.${slot}`}>
      <h2 className="font-brush text-22 text-ink">{subscriptionTierLabels[slot]}</h2>
      <ul className="mt-8 font-body text-14 text-ink-soft leading-[1.8]">
        {tierBenefits(slot, '老师').map(line => (
          <li key={line}>· {line}</li>
        ))}
      </ul>
      <Button
        variant="primary"
        className="mt-16 w-full"
        onClick={() => requireLogin()}
        data-testid={`subscription.guest-purchase.${slot}`}
      >
        登录后购买
      </Button>
    </PaperCard>
  ))

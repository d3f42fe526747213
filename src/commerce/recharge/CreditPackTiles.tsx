/*
 * Draws the credit packs as a two-column grid of buttons that act as radios. It keeps no state:
 * the parent says which pack is selected and hears of a tap through the callback. A pack with a
 * campaign price shows its regular price struck through above the one to pay.
 */
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { campaignCents } from '../campaignPrice.ts'
import { creditWanText } from '../credits/creditTexts.ts'
import { creditPackPriceText } from './rechargeTexts.ts'

interface CreditPackTilesProps {
  packs: readonly CreditPackOffer[]
  /**
   * Has to be an element of `packs` itself. The tiles compare by identity, so an equal copy would
   * leave no tile checked.
   */
  selected: CreditPackOffer | undefined
  /**
   * Fades the whole grid and disables the buttons, so `onSelect` doesn't fire.
   */
  disabled: boolean
  onSelect(pack: CreditPackOffer): void
}

export const CreditPackTiles = ({ packs, selected, disabled, onSelect }: CreditPackTilesProps) => (
  <div className={classNames('grid grid-cols-2 gap-12', disabled && 'opacity-45')}>
    {packs.map(pack => {
      const isSelected = pack === selected
      return (
        <button
          key={pack.orgSkuId}
          type="button"
          role="radio"
          aria-checked={isSelected}
          disabled={disabled}
          onClick={() => onSelect(pack)}
          className={classNames(
            'flex min-h-96 flex-col items-center justify-center rounded-card border px-8 py-14 font-ui tabular-nums',
            isSelected ? 'border-cinnabar/50 bg-paper-card' : 'border-hair',
          )}
          {...testIdProps(`recharge.pack.${pack.orgSkuId}`)}
        >
          {campaignCents(pack) !== null && <s className="text-12 text-ink-soft">{pack.priceText}</s>}
          <span className="text-24 text-ink leading-tight">{creditPackPriceText(pack)}</span>
          <span
            className={classNames('mt-6 font-body text-14', isSelected ? 'text-cinnabar-d' : 'text-ink-soft')}
          >
            {creditWanText(pack.credits)}积分
          </span>
        </button>
      )
    })}
  </div>
)

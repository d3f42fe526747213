/*
 * Pictures the offer at the start of its row. The first look that is there wins: image, then named
 * icon, then a single character on a coloured tile.
 */
import { Icon } from '@/ui/Icon.tsx'
import type { IconName } from '@/ui/icons/iconName.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

export const OFFER_EMBLEM_COLORS = {
  reportCard: '#7c5c8f',
  subscription: 'var(--cinnabar-d)',
  credits: 'var(--dai)',
} as const

export interface OfferLook {
  imageSrc?: string
  /**
   * Required even with an image or icon, though it is drawn only when both are absent.
   */
  iconName?: IconName
  /** One character. */
  emblem: string
  emblemColor: string
}

export function OfferEmblem({ offer }: { offer: OfferLook }) {
  const { imageSrc, iconName, emblem, emblemColor } = offer
  // The empty alt keeps screen readers from announcing the picture; the offer's name stands next
  // to it as text.
  if (imageSrc) {
    return (
      <img
        src={imageSrc}
        alt=""
        className="size-24 shrink-0 rounded-6 object-cover"
        {...testIdProps('payment-sheet.offer-image')}
      />
    )
  }
  if (iconName) return <Icon name={iconName} size={24} color="ink-soft" />
  return (
    <span
      className="flex size-24 shrink-0 items-center justify-center rounded-6 font-brush text-15 text-paper-card"
      style={{ background: emblemColor }}
    >
      {emblem}
    </span>
  )
}

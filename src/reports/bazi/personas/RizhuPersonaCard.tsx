/*
 * Sets the day pillar portrait on a card whose background picture depends on gender; anything but
 * 'female' gets the male one.
 */
import type { Gender } from '@/shared/Subject.ts'
import { LiteCard } from '../lite/LiteCard.tsx'
import { DayPillarPortrait } from './DayPillarPortrait.tsx'
import { personaBackgroundUrl } from './personaPictures.ts'

interface RizhuPersonaCardProps {
  gan: string
  zhi: string
  gender?: Gender
  fallbackName?: string
}

/**
 * Solid white across the left 48 %, then thinning to a quarter at the right edge, where the
 * picture is anchored.
 */
const VEIL = 'linear-gradient(90deg, #fff 48%, rgba(255, 255, 255, 0.25))'
/** The picture recedes where words run across it. */
const TEXT_VEIL = 'linear-gradient(rgba(255, 255, 255, 0) 40%, rgba(255, 255, 255, 0.7) 60%)'

/**
 * CSS paints the first background layer on top, so both veils must stand before the picture.
 */
export const RizhuPersonaCard = ({ gan, zhi, gender, fallbackName }: RizhuPersonaCardProps) => (
  <LiteCard
    title="东方人格画像"
    background={`${TEXT_VEIL}, ${VEIL}, url("${personaBackgroundUrl(gender)}") right / cover no-repeat`}
  >
    <DayPillarPortrait stem={gan} branch={zhi} fallbackName={fallbackName} />
  </LiteCard>
)

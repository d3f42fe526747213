/*
 * Builds the addresses of a persona's pictures from its slug and gender; the full template and the
 * thumbnail differ only in their ending.
 */
import { assetUrl, CEMING_SHARE_IMAGE_BASE } from '@/platform/assetUrl.ts'
import type { PosterPersona } from '@/shared/charts/posterPersonas.ts'

const pictureUrl = ({ slug, gender }: PosterPersona, ending: string) =>
  assetUrl(CEMING_SHARE_IMAGE_BASE, `${slug}-${gender}-template.${ending}`)

/** The poster without name, age and code. */
export const posterTemplateUrl = (persona: PosterPersona) => pictureUrl(persona, 'min.png')
export const posterThumbUrl = (persona: PosterPersona) => pictureUrl(persona, 'thumb.webp')

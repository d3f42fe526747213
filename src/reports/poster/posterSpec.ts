/*
 * Gathers what the image saver needs for one poster: file details, size, picture addresses and a
 * draw callback that holds the person's data until the pictures are there.
 */
import { brandLogoQrUrl } from '@/platform/assetUrl.ts'
import type { ShareImageSpec } from '@/platform/shareImageSaver.ts'
import type { PosterPersona } from '@/shared/charts/posterPersonas.ts'
import { drawPoster, POSTER_SIZE } from './drawPoster.ts'
import { posterLabels } from './posterLabels.ts'
import { posterTemplateUrl } from './posterPictures.ts'
import type { QrModules } from './qrModules.ts'

interface PosterParts extends Pick<ShareImageSpec, 'filename' | 'canvasId'> {
  persona: PosterPersona
  name: string
  age: number | null
  qr: QrModules | null
}

/** A person's poster, ready to be drawn and saved. */
export const posterSpec = ({ persona, name, age, qr, ...file }: PosterParts): ShareImageSpec => ({
  ...file,
  ...POSTER_SIZE,
  templateUrl: posterTemplateUrl(persona),
  overlayImageUrl: qr ? brandLogoQrUrl : undefined,
  // The logo is asked for only with a code, and drawPoster returns before using it when qr is
  // null.
  draw: (context, template, logo) => drawPoster(context, posterLabels({ name, age }), template, qr, logo),
})

/*
 * Renders a link as a styled QR code in an `img`, going from modules to layout to SVG to data URI.
 */
import { useMemo } from 'react'
import { encodeQr } from '@/reports/poster/qrModules.ts'
import { buildStyledQrLayout } from '@/reports/poster/styledQrLayout.ts'
import { BRAND_LOGO_SVG } from '@/ui/brand/brandLogoSvg.ts'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import { styledQrSvg } from './styledQrSvg.ts'

const SIZE_PX = 180

/** A link as a code with the emblem in its middle. */
export function InviteQrImage({ value }: { value: string }) {
  // Encoding is repeated when the link changes, not on each render of the page.
  const source = useMemo(() => inviteQrSvg(value), [value])
  return <img className="size-full object-contain" src={source} alt="邀请二维码" />
}

/**
 * Level H, the strongest QR error correction, leaves room for the emblem that covers the middle.
 */
const inviteQrSvg = (text: string) =>
  svgDataUri(
    styledQrSvg(buildStyledQrLayout(encodeQr(text, 'H')), { sizePx: SIZE_PX, logoSvg: BRAND_LOGO_SVG }),
  )

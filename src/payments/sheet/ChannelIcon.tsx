/*
 * Shows the mark of a payment channel: the drawn WeChat Pay icon for the "wechat" tone, else the
 * given glyph in white on a red tile. Both come out at size 24, so names beside them line up.
 */
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import { IconImage } from '@/ui/IconImage.tsx'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'

/** A green speech bubble with a tick in it. */
const WECHAT_PAY_SVG =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 86.312 76.153"><path fill="#09BB07" fill-rule="evenodd" d="M43.156 0C19.32 0 0 15.3 0 34.2c0 10.7 6.2 20.2 15.8 26.5l-2.6 12.2c-.4 1.8 1.4 3.2 3 2.3l14.2-8.1c4 .8 8.3 1.3 12.756 1.3 23.836 0 43.156-15.3 43.156-34.2S66.992 0 43.156 0ZM23.4 31.6l3.3-2.8 9 6.8L62.6 17.4l2.6 2.9-27.4 27c-1.3 1.3-3.4 1.1-4.5-.3Z"/></svg>'

/**
 * Built once when the module loads, not on each render.
 */
const wechatPayIcon = svgDataUri(WECHAT_PAY_SVG)

interface ChannelIconProps {
  /**
   * Tied to the presentation's own type, so a change of the tones there reaches this prop.
   */
  tone: PaymentPresentation['channelTone']
  glyph: string
}

export const ChannelIcon = ({ tone, glyph }: ChannelIconProps) =>
  tone === 'wechat' ? (
    <IconImage source={wechatPayIcon} size={24} />
  ) : (
    <span className="flex size-24 shrink-0 items-center justify-center rounded-6 bg-cinnabar font-bold text-13 text-white">
      {glyph}
    </span>
  )

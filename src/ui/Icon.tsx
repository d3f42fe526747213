/*
 * Turns an icon's name into a picture source and shows it. Colour and stroke width count only for
 * line icons; an art icon is drawn from its name alone, whatever colour is asked for.
 */
import { artIconDataUri, isArtIcon } from './icons/artIcons.ts'
import { IconImage, type IconLook } from './icons/IconImage.tsx'
import type { IconName } from './icons/iconName.ts'
import { lineIconDataUri } from './icons/lineIcons.ts'
import { tokenColor } from './tokens/tokenColor.ts'

interface IconProps extends IconLook {
  name: IconName
}

export function Icon({ name, color, size = 24, strokeWidth, className }: IconProps) {
  const source = isArtIcon(name)
    ? artIconDataUri(name)
    : lineIconDataUri(name, tokenColor(color), strokeWidth, size)
  return <IconImage source={source} size={size} className={className} />
}

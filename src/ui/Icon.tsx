import { noMenuImageClass } from './classRecipes.ts'
import { artIconDataUri, isArtIcon } from './icons/artIcons.ts'
import type { IconName } from './icons/iconName.ts'
import { lineIconDataUri } from './icons/lineIcons.ts'
import { tokenColor } from './tokens/tokenColor.ts'

interface IconProps {
  name: IconName
  /** A colour token or a literal colour; art icons keep their own colours. */
  color?: string
  size?: number
  strokeWidth?: number
  className?: string
}

export function Icon({ name, color = 'ink', size = 24, strokeWidth = 1.7, className }: IconProps) {
  const source = isArtIcon(name)
    ? artIconDataUri(name)
    : lineIconDataUri(name, tokenColor(color), strokeWidth, size)
  return (
    <img
      className={noMenuImageClass(className)}
      src={source}
      alt=""
      draggable={false}
      style={{ width: size, height: size, maxWidth: 'none', flexShrink: 0, objectFit: 'contain' }}
    />
  )
}

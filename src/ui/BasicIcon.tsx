import { IconImage, type IconLook } from './IconImage.tsx'
import { type BasicIconName, basicShapes } from './icons/basicShapes.ts'
import { drawLineIcon } from './icons/drawLineIcon.ts'
import { svgDataUri } from './icons/svgDataUri.ts'
import { tokenColor } from './tokens/tokenColor.ts'

interface BasicIconProps extends IconLook {
  name: BasicIconName
}

/** `Icon` for pages that people wait for: it brings only the basic shapes along. */
export const BasicIcon = ({ name, color, size = 24, strokeWidth = 1.7, className }: BasicIconProps) => (
  <IconImage
    source={svgDataUri(drawLineIcon(basicShapes[name], tokenColor(color), strokeWidth, size))}
    size={size}
    className={className}
  />
)

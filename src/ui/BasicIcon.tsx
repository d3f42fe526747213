import { classNames } from './classNames.ts'
import { type BasicIconName, basicShapes } from './icons/basicShapes.ts'
import { drawLineIcon } from './icons/drawLineIcon.ts'
import { svgDataUri } from './icons/svgDataUri.ts'
import type { ColorToken } from './tokens/colorTokens.ts'

interface BasicIconProps {
  name: BasicIconName
  color?: ColorToken
  size?: number
  strokeWidth?: number
  className?: string
}

/** `Icon` for pages that people wait for: it brings only the basic shapes along, and no table of colours. */
export function BasicIcon({ name, color = 'ink', size = 24, strokeWidth = 1.7, className }: BasicIconProps) {
  const shape = svgDataUri(drawLineIcon(basicShapes[name], '#000', strokeWidth, size))
  return (
    <span
      aria-hidden
      className={classNames('inline-block shrink-0', className)}
      style={{
        width: size,
        height: size,
        background: `var(--${color})`,
        // The name that web views before version 120 know too.
        WebkitMask: `url("${shape}") center / contain no-repeat`,
      }}
    />
  )
}

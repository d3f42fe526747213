import { classNames } from '../classNames.ts'
import type { ColorToken } from '../tokens/colorTokens.ts'
import { type BasicIconName, basicShapes } from './basicShapes.ts'

interface BasicIconProps {
  name: BasicIconName
  color?: ColorToken
  size?: number
  strokeWidth?: number
  className?: string
}

/** `Icon` for pages that people wait for: it brings only the basic shapes along, and no table of colours. */
export const BasicIcon = ({
  name,
  color = 'ink',
  size = 24,
  strokeWidth = 1.7,
  className,
}: BasicIconProps) => (
  <svg
    aria-hidden
    viewBox="0 0 24 24"
    className={classNames('inline-block shrink-0 align-baseline', className)}
    style={{ width: size, height: size }}
    fill="none"
    stroke={`var(--${color})`}
    strokeWidth={strokeWidth}
    strokeLinecap="round"
    strokeLinejoin="round"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: the shapes come with the app
    dangerouslySetInnerHTML={{ __html: basicShapes[name] }}
  />
)

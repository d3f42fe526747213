import { noMenuImageClass } from '../classRecipes.ts'

export interface IconLook {
  /** A colour token or a literal colour; art icons keep their own colours. */
  color?: string
  size?: number
  strokeWidth?: number
  className?: string
}

interface IconImageProps {
  source: string | undefined
  size: number
  className?: string
}

export const IconImage = ({ source, size, className }: IconImageProps) => (
  <img
    className={noMenuImageClass(className)}
    src={source}
    alt=""
    draggable={false}
    style={{ width: size, height: size, maxWidth: 'none', flexShrink: 0, objectFit: 'contain' }}
  />
)

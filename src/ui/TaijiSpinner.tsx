/*
 * Shows the taiji emblem as an image, turning if it is given a duration. The duration reaches the
 * `tv-taiji-spin` class through a custom property in the inline style.
 */
import type { CSSProperties } from 'react'
import { noMenuImageClass } from './classRecipes.ts'
import { taijiIconDataUri } from './icons/taijiIconDataUri.ts'

interface TaijiSpinnerProps {
  size?: number
  /** Seconds for one turn; without it the emblem stands still. */
  spinSeconds?: number
  accent?: boolean
  className?: string
}

export function TaijiSpinner({ size = 24, spinSeconds, accent = false, className = '' }: TaijiSpinnerProps) {
  // React's `CSSProperties` knows no custom properties, so the type has to name this one.
  const style: CSSProperties & { '--tv-taiji-spin-duration'?: string } = {
    width: size,
    height: size,
    objectFit: 'contain',
  }
  // Zero counts as standing still: neither the property nor the class is set.
  if (spinSeconds) style['--tv-taiji-spin-duration'] = `${spinSeconds}s`

  return (
    <img
      className={noMenuImageClass(spinSeconds ? `tv-taiji-spin ${className}` : className)}
      src={taijiIconDataUri({ accent })}
      alt=""
      draggable={false}
      style={style}
    />
  )
}

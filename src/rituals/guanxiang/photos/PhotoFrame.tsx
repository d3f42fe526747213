import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'

interface PhotoFrameProps {
  uri?: string
  className?: string
  /** Stands in for a photo that can't be shown. */
  children?: ReactNode
}

export const PhotoFrame = ({ uri, className, children }: PhotoFrameProps) => (
  <span
    className={classNames(
      'flex aspect-3/4 w-full items-center justify-center overflow-hidden rounded-12 bg-paper-3 text-center font-body text-13 text-ink-faint transition-opacity',
      className,
    )}
  >
    {uri ? <img src={uri} alt="" className="size-full object-cover" /> : children}
  </span>
)

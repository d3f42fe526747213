import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'

interface PhotoFrameProps {
  uri?: string
  className?: string
  /** Stands in where there is no photo to show. */
  children?: ReactNode
}

export function PhotoFrame({ uri, className, children }: PhotoFrameProps) {
  /** Phones take photos of a kind that not every browser can draw. */
  const [undrawnUri, setUndrawnUri] = useState<string>()
  const isDrawn = uri !== undefined && uri !== undrawnUri
  return (
    <span
      className={classNames(
        'flex aspect-3/4 w-full items-center justify-center overflow-hidden rounded-12 bg-paper-3 text-center font-body text-13 text-ink-faint transition-opacity',
        className,
      )}
    >
      {isDrawn && (
        <img src={uri} alt="" className="size-full object-cover" onError={() => setUndrawnUri(uri)} />
      )}
      {!isDrawn && (uri ? '无法预览' : children)}
    </span>
  )
}

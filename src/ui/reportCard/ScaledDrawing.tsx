import type { ReactNode } from 'react'
import { testIdProps } from '../testIdProps.ts'
import { designPx } from '../tokens/designPx.ts'

interface ScaledDrawingProps {
  /** What the scaled drawing takes up, in design pixels. */
  size: { width: number; height: number }
  scale: number
  /** Sets the drawing's own, unscaled size. */
  className: string
  background?: string
  testIdPrefix: string
  children: ReactNode
}

/** Laid out at full size and scaled as a whole, so that texts break where they always do. */
export const ScaledDrawing = ({
  size: { width, height },
  scale,
  className,
  background,
  testIdPrefix,
  children,
}: ScaledDrawingProps) => (
  <div
    {...testIdProps(`${testIdPrefix}-stage`)}
    className="relative shrink-0"
    style={{ width: designPx(width), height: designPx(height) }}
  >
    <div
      {...testIdProps(testIdPrefix)}
      className={`absolute top-0 left-0 origin-top-left ${className}`}
      style={{ background, transform: `scale(${scale})` }}
    >
      {children}
    </div>
  </div>
)

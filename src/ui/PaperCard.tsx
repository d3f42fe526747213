/*
 * Wraps its children in a `div` with the paper card's classes, raised if `elevated`, and passes a
 * test id through.
 */
import type { ReactNode } from 'react'
import { paperCardClass } from './classRecipes.ts'

interface PaperCardProps {
  elevated?: boolean
  className?: string
  'data-testid'?: string
  children?: ReactNode
}

export function PaperCard({ elevated, className, children, ...testId }: PaperCardProps) {
  return (
    <div {...testId} className={paperCardClass({ elevated, className })}>
      {children}
    </div>
  )
}

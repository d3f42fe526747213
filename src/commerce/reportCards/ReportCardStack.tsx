import type { ReactNode } from 'react'

interface ReportCardStackProps {
  /** Cards that show behind the one in front. */
  layers: 0 | 1 | 2
  children: ReactNode
}

const EDGE_CLASS = 'absolute inset-x-0 h-96 rounded-14 border border-hair bg-paper-card'

/** Several cards of one kind lie on each other. */
export function ReportCardStack({ layers, children }: ReportCardStackProps) {
  if (layers === 0) return children
  return (
    <div className="relative pt-10">
      {layers === 2 && <div className={`${EDGE_CLASS} top-1 scale-x-93`} />}
      <div className={`${EDGE_CLASS} top-5 scale-x-[0.965]`} />
      {children}
    </div>
  )
}

import type { ReactNode } from 'react'
import './castMotion.css'

interface CastPageProps {
  /** It makes room in time for the next page; the last one stays. */
  lastsMs?: number
  children: ReactNode
}

const LEAVE_MS = 240

/** What one phase of a cast shows. Give it the phase as its key. */
export const CastPage = ({ lastsMs, children }: CastPageProps) => (
  <div
    className="nc-page absolute inset-0"
    style={lastsMs ? { animationDelay: `0s, ${lastsMs - LEAVE_MS}ms` } : { animationName: 'nc-page' }}
  >
    {children}
  </div>
)

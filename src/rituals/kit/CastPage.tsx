import type { ReactNode } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'
import { startAfter } from './startAfter.ts'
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

interface TitledCastProps {
  eyebrow?: string
  title: string
  testId: string
  children: ReactNode
}

/** The titles of all pages stand at one height, what they tell of in the middle below. */
export const TitledCast = ({ eyebrow, title, testId, children }: TitledCastProps) => (
  <div className="flex h-full flex-col items-center px-20 pt-[calc(env(safe-area-inset-top,0px)+5.5rem)] pb-64 [@media(max-height:620px)]:pt-56 [@media(max-height:620px)]:pb-28">
    <p className="nc-rise h-18 font-body text-12 text-ink-faint tracking-[0.12em]" style={startAfter(0.05)}>
      {eyebrow}
    </p>
    <h1
      className="nc-rise mt-8 font-brush text-26 text-ink leading-[1.4]"
      style={startAfter(0.12)}
      {...testIdProps(testId)}
    >
      {title}
    </h1>
    <div className="flex w-full flex-1 flex-col items-center justify-center">{children}</div>
  </div>
)

import { classNames } from '@/ui/classNames.ts'
import { zeshiLevelTier } from './zeshiTexts.ts'

const TIER_INKS = { top: 'text-report-accent', default: 'text-ink', muted: 'text-ink-ghost' }

/** How good a day is, stamped a little askew. Four characters stand in two rows. */
export const ZeshiSeal = ({ level }: { level: string }) =>
  level && (
    <span
      className={classNames(
        'flex size-44 -rotate-4 select-none items-center justify-center rounded-full border border-current text-center font-bold font-brush leading-[1.15]',
        level.length === 1 ? 'text-20' : 'text-13',
        TIER_INKS[zeshiLevelTier(level)],
      )}
    >
      <span className="max-w-[2em]">{level}</span>
    </span>
  )

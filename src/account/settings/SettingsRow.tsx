/*
 * Draws one tappable row as a native button: a label that is cut off when too long, an optional
 * value that keeps its width, and something at the end. The hairline is a top border, so the
 * caller has to mark the first row.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { BasicIcon } from '@/ui/icons/BasicIcon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface SettingsRowProps {
  label: string
  /**
   * Left out of the row when empty.
   */
  value?: string
  first?: boolean
  /** For rows that matter less. */
  soft?: boolean
  onClick: () => void
  rowTestId?: string
  /**
   * Only `undefined` brings the chevron. `false` or `null` leaves the end of the row bare, as
   * `VersionRow` does while the developer switch is off.
   */
  trailing?: ReactNode
}

const CHEVRON = <BasicIcon name="chevron-right" size={18} color="ink-ghost" className="opacity-65" />

export const SettingsRow = ({
  label,
  value,
  first = false,
  soft = false,
  onClick,
  rowTestId,
  trailing = CHEVRON,
}: SettingsRowProps) => (
  <button
    type="button"
    {...(rowTestId && testIdProps(rowTestId))}
    className={classNames(
      'flex min-h-52 w-full touch-manipulation select-none items-center gap-8 px-16 text-left font-body active:bg-paper-2',
      !first && 'border-hair border-t',
    )}
    onClick={onClick}
  >
    <span className={classNames('min-w-0 flex-1 truncate text-16', soft ? 'text-ink-soft' : 'text-ink')}>
      {label}
    </span>
    {value && <span className="shrink-0 text-14 text-ink-faint">{value}</span>}
    {trailing}
  </button>
)
